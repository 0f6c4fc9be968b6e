namespace InspectorExpressions;

/// <summary>Named constants that formulas may use, searched in the order in which they were added.</summary>
public sealed class ExpressionConstants : OrderedTable<Func<double>>;

/// <summary>Named functions that formulas may use. Arguments come by position; one that is missing counts as 0.</summary>
public sealed class ExpressionFunctions : OrderedTable<Func<double[], double>>;

/// <summary>Names in the order added; a name set again keeps its place.</summary>
public abstract class OrderedTable<T> : IEnumerable<KeyValuePair<string, T>>
{
    readonly OrderedDictionary<string, T> entries = new(StringComparer.Ordinal);

    public T this[string name]
    {
        get => entries[name];
        set => entries[name] = value;
    }

    public void Add(string name, T value) => entries.Add(name, value);

    public bool Remove(string name) => entries.Remove(name);

    public IEnumerator<KeyValuePair<string, T>> GetEnumerator() => entries.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
