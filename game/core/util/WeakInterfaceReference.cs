namespace Varnhold.Skerrywar;

/// <summary>
/// Points at a component by one of its interfaces, such as the element with the focus. Once it is destroyed, the reference is empty.
/// </summary>
public struct WeakInterfaceReference<T>(T? element) where T : class
{
    T? value = element is Component or SceneObject ? element.Alive() : null;

    public T? Value => value = value.Alive();

    public bool IsAlive => Value is not null;

    public override string ToString() => Value?.ToString() ?? $"null ({typeof(T).FullName})";

    /// <summary>Fills the list with the components that the references point at; null for one that is gone.</summary>
    public static void ConvertList(List<WeakInterfaceReference<T>> references, List<T?> values)
    {
        values.Clear();
        foreach (var reference in references) values.Add(reference.Value);
    }

    public static void ConvertList(List<T> values, List<WeakInterfaceReference<T>> references)
    {
        references.Clear();
        foreach (var value in values) references.Add(new(value));
    }
}
