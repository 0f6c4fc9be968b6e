namespace Engine;

/// <summary>
/// Copies an object with all below it: first every object and component, then the fields, so that references find their copies.
/// </summary>
static class TreeCloner
{
    public static SceneObject Clone(SceneObject source)
    {
        if (source.IsDestroyed) throw new InvalidOperationException($"{source.Path} is destroyed and can't be copied");
        var copy = Build(source);
        try { CopyFields(source); }
        finally { Forget(source); }
        return copy;
    }

    /// <summary>What stands for <paramref name="thing"/> in the copy that is being made: its twin, or itself when it is outside.</summary>
    public static T CopyOf<T>(T thing) where T : class => thing switch
    {
        Component { cloneTarget: { } twin } => (T)(object)twin,
        SceneObject { cloneTarget: { } twin } => (T)(object)twin,
        _ => thing,
    };

    static SceneObject Build(SceneObject source)
    {
        var transform = (Transform)ComponentCopier.Of(source.Transform.GetType()).Create();
        var copy = new SceneObject(source.Name, transform, source.Layer) { Active = source.Active };
        source.cloneTarget = copy;
        source.Transform.cloneTarget = transform;
        foreach (var component in source.Components)
        {
            if (component is Transform) continue;
            var twin = ComponentCopier.Of(component.GetType()).Create();
            twin.Enabled = component.Enabled;
            component.cloneTarget = twin;
            copy.Add(twin);
        }
        foreach (var child in source.Children) copy.Add(Build(child));
        return copy;
    }

    static void CopyFields(SceneObject source)
    {
        foreach (var component in source.Components)
            ComponentCopier.Of(component.GetType()).CopyFields(component, component.cloneTarget!);
        foreach (var child in source.Children) CopyFields(child);
    }

    static void Forget(SceneObject source)
    {
        source.cloneTarget = null;
        foreach (var component in source.Components) component.cloneTarget = null;
        foreach (var child in source.Children) Forget(child);
    }
}
