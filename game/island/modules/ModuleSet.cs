using Varnhold.SetRules;

namespace Varnhold;

/// <summary>Modules that share their rules: all that have a cell in one of the set's boxes.</summary>
public sealed class ModuleSet : ModuleProcessor
{
    public enum DefaultState
    {
        /// <summary>The set is part of every island.</summary>
        Enabled = 0,

        /// <summary>The set is only on islands whose level asks for it by name.</summary>
        Disabled = 1,
    }

    public DefaultState defaultState;

    /// <summary>The boxes, in the set's own space.</summary>
    public List<Box> boxes = [new(Vector3.Zero, Vector3.One)];

    /// <summary>The set's name, kept for the threads that solve islands.</summary>
    public string cachedName { get; private set; } = "";

    /// <summary>The set's modules, in the order in which they were taken in.</summary>
    public List<Module> modules { get; } = [];

    /// <summary>The rules on the set's own object, which say where its modules may stand.</summary>
    public SetRule[] rules { get; private set; } = [];

    public bool enabledByDefault => defaultState == DefaultState.Enabled;

    public bool Contains(Module module) => !module.empty && module.sets.Contains(this);

    public override void ProcessModules(Module[] modules)
    {
        cachedName = Name;
        rules = [.. Object.Components.OfType<SetRule>()];
        foreach (var rule in rules) _ = rule.moduleSet;   // looked up now, as other threads will ask for it
        foreach (var module in modules)
        {
            if (module.empty || !HasCellInside(module)) continue;
            this.modules.Add(module);
            module.sets.Add(this);
            foreach (var rule in rules) rule.PrepareModule(module);
        }
    }

    bool HasCellInside(Module module)
    {
        var toSet = module.Transform.WorldMatrix * Transform.InverseMatrix;
        return module.cells.Exists(cell => boxes.Exists(box => box.Contains(toSet.TransformPoint(cell.pos))));
    }
}
