namespace Varnhold.Skerrywar;

/// <summary>Gives components to objects by their names: each object gets those of the child of this one with the same name.</summary>
public sealed class ComponentMap : Component
{
    /// <summary>Objects that are copied below the built object before the names are looked at.</summary>
    public SceneObject[] sources = [];

    Dictionary<string, Component[]>? templates;

    /// <summary>
    /// Builds the object "Mapped", below <paramref name="root"/> if there is one. A name of several words collects what belongs to each.
    /// </summary>
    public SceneObject Apply(SceneObject? root = null)
    {
        templates ??= Object.Children.ToDictionary(child => child.Name,
            child => child.Components.Where(c => c is not Engine.Transform).ToArray());
        var target = root?.Child("Mapped") ?? new SceneObject("Mapped");
        if (root is not null && target.Parent is null) root.Add(target);
        foreach (var source in sources) source.Clone(target);
        foreach (var thing in target.AllBelow<Transform>(inactive: true).Select(transform => transform.Object))
            foreach (var word in thing.Name.Split(' '))
                foreach (var template in templates.GetValueOrDefault(word, [])) thing.AddCopy(template);
        return target;
    }
}
