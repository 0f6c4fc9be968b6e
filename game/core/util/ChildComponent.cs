namespace Varnhold.Skerrywar;

/// <summary>A part of a larger thing, which is a component above it in the tree or on the same object.</summary>
public abstract class ChildComponent<T> : Component where T : class
{
    T? parent;

    /// <summary>The nearest T above this component, or on the same object.</summary>
    public T? GetParent() => parent.Alive() ?? (parent = GetAbove<T>());

    /// <summary>Sets the larger thing by hand, for a part that does not stand below it.</summary>
    protected void SetParent(T value) => parent = value;
}
