namespace Varnhold.Skerrywar;

/// <summary>What the game often does with objects, beyond the engine's own.</summary>
public static class SceneObjectExtensions
{
    /// <summary>Copies the object of a template, as <see cref="SceneObject.Clone"/> does, and gives the copy of the component.</summary>
    public static T Clone<T>(this T template, SceneObject? parent = null, string? name = null) where T : Component
    {
        var index = 0;
        while (template.Object.Components[index] != template) index++;
        var copy = template.Object.Clone(name: name);
        var component = (T)copy.Components[index];
        if (parent is not null) parent.Add(copy);
        return component;
    }

    /// <summary>Puts a copy of a template below a parent. The place is one in the world or, in the interface, one of the parent.</summary>
    public static T InstantiateUnder<T>(this SceneObject parent, T template,
        Vector3 position = default, Quaternion? rotation = null, string? name = null)
        where T : Component
    {
        var copy = template.Clone(name: name);
        copy.Transform.SetPose(position, rotation ?? Quaternion.Identity);
        copy.Object.SetParent(parent, keepWorldPose: parent.Transform is not RectTransform);
        return copy;
    }

    public static SceneObject InstantiateUnder(this SceneObject parent, SceneObject template,
        Vector3 position = default, Quaternion? rotation = null, string? name = null) =>
        parent.InstantiateUnder(template.Transform, position, rotation, name).Object;

    /// <summary>Adds a component of the same type with the same authored fields.</summary>
    public static T AddCopy<T>(this SceneObject thing, T source) where T : Component
    {
        var copy = (T)thing.Add(source.GetType());
        source.CopyTo(copy);
        return copy;
    }

    public static void DestroyChildren(this SceneObject thing)
    {
        foreach (var child in thing.Children.ToArray()) child.Destroy();
    }

    /// <summary>The first T of each child that has one.</summary>
    public static IEnumerable<T> ChildComponents<T>(this SceneObject thing, bool includeInactive = false) where T : class =>
        thing.Children.Where(c => includeInactive || c.Active).Select(c => c.Get<T>()).OfType<T>();

    /// <summary>Follows a path from this object or, where that leads nowhere, from one below it.</summary>
    public static SceneObject? FindDeep(this SceneObject thing, string path) =>
        thing.Child(path) ?? thing.Children.Select(c => c.FindDeep(path)).FirstOrDefault(found => found is not null);

    /// <summary>Whether an object hangs below another one, or is that one.</summary>
    public static bool IsDescendantOf(this SceneObject thing, SceneObject ancestor)
    {
        for (var at = thing; at is not null; at = at.Parent)
            if (at == ancestor) return true;
        return false;
    }
}
