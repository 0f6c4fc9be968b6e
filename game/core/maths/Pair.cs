namespace Varnhold.Skerrywar;

/// <summary>Two things of a kind held inline, such as the ends of an edge. A place that is not there reads as the default.</summary>
public struct Pair<T>
{
    public T first, second;

    public readonly int Length => 2;

    public T this[int i]
    {
        readonly get => i switch { 0 => first, 1 => second, _ => default! };
        set
        {
            if (i == 0) first = value;
            else if (i == 1) second = value;
            else throw new IndexOutOfRangeException();
        }
    }

    /// <summary>Whether one of the two is the item. An empty place matches nothing.</summary>
    public readonly bool Contains(T item) =>
        item is not null && (EqualityComparer<T>.Default.Equals(first, item) || EqualityComparer<T>.Default.Equals(second, item));

    public void Clear() => this = default;
}
