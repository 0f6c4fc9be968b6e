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
}
