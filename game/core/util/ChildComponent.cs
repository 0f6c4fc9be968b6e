namespace Varnhold.Skerrywar;

/// <summary>A part of a larger thing, which stands above it in the tree or on the same object.</summary>
public abstract class ChildComponent<T> : Component where T : class
{
    T? parent;

    /// <summary>The nearest one.</summary>
    public T? GetParent() => parent.Alive() ?? (parent = GetAbove<T>());

    /// <summary>For those who belong to something that they don't stand below.</summary>
    protected void SetParent(T value) => parent = value;
}
