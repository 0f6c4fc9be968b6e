namespace Varnhold.Skerrywar;

/// <summary>
/// Three things of a kind held inline, such as the corners of a triangle. A place that is not there reads as the default.
/// </summary>
public struct Triple<T>
{
    public T first, second, third;

    public readonly int Length => 3;

    public T this[int i]
    {
        readonly get => i switch { 0 => first, 1 => second, 2 => third, _ => default! };
        set
        {
            if (i == 0) first = value;
            else if (i == 1) second = value;
            else if (i == 2) third = value;
            else throw new IndexOutOfRangeException();
        }
    }

    /// <summary>Whether one of the three is the item. An empty place matches nothing.</summary>
    public readonly bool Contains(T item) => item is not null
        && (EqualityComparer<T>.Default.Equals(first, item) || EqualityComparer<T>.Default.Equals(second, item)
            || EqualityComparer<T>.Default.Equals(third, item));

    public void Clear() => this = default;
}
