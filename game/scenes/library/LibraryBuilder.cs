using Varnhold.SetRules;

namespace Varnhold;

/// <summary>Lays out a library: each set of modules in a row of its own, with its rules beside it.</summary>
sealed class LibraryBuilder
{
    const float rowWidth = 8, moduleWidth = 4;

    readonly SceneObject sets = new("Sets");
    readonly PlacementManager manager;
    readonly SceneObject root;

    public LibraryBuilder()
    {
        manager = new() { setsRoot = sets.Transform };
        root = new SceneObject("Module Library") { manager, sets };
    }

    /// <summary>Adds modules that belong to no set.</summary>
    public void Add(Module module)
    {
        root.Add(module.Object);
        module.Object.Transform.LocalPosition = new(0, 0, -rowWidth);
        manager.libraryModules.Add(module);
    }

    /// <summary>Adds a set whose first module shows what has to be seen at the border of every island.</summary>
    public void AddBorder(string name, IReadOnlyList<Module> modules, params ReadOnlySpan<SetRule> rules) =>
        manager.edgeModules = AddSet(name, modules, rules).Object.Add(new EdgeModules());

    public ModuleSet AddSet(string name, IReadOnlyList<Module> modules, params ReadOnlySpan<SetRule> rules)
    {
        var room = Box.Between(new(-moduleWidth / 2, -1, -rowWidth / 2), new((modules.Count - 0.5f) * moduleWidth, 8, rowWidth / 2));
        var set = new ModuleSet { boxes = [room] };
        var row = new SceneObject(name) { set };
        foreach (var rule in rules) row.Add(rule);
        row.Transform.LocalPosition = new(0, 0, sets.Children.Count * rowWidth * 2);
        sets.Add(row);
        for (var i = 0; i < modules.Count; i++)
        {
            row.Add(modules[i].Object);
            modules[i].Object.Transform.LocalPosition = new(i * moduleWidth, 0, 0);
            manager.libraryModules.Add(modules[i]);
        }
        return set;
    }

    /// <summary>Makes the library ready for use.</summary>
    public PlacementManager Finish()
    {
        manager.OnPostprocessScene();
        sets.Active = false;   // none of the modules has to wake
        return manager;
    }
}
