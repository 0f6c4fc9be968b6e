namespace Varnhold.Skerrywar;

/// <summary>A part of a larger thing, which stands above it in the tree.</summary>
public abstract class ChildComponent<T> : Component where T : class
{
    readonly WeakRef<T> parent = new();

    public T? GetParent() => parent.Target ?? (parent.Target = GetAbove<T>());
}
