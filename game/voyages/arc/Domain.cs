using System.Globalization;

namespace ArcConsistency;

/// <summary>One unknown of a puzzle: the numbers that it may still be.</summary>
public abstract class Domain : Component
{
    /// <summary>The numbers that are left while a solver works; afterwards the answer.</summary>
    public List<float> values = [];

    /// <summary>The rules that concern this unknown, each by its arc.</summary>
    [NotCloned]
    public List<Arc> arcs { get; } = [];

    readonly List<float> singleValue = [0];

    /// <summary>All numbers that the unknown could be. The list may be shared, so it is only to be read.</summary>
    protected abstract List<float> InitialValues();

    public List<float> AllValues => InitialValues();

    public void ResetValues()
    {
        values.Clear();
        values.AddRange(InitialValues());
    }

    /// <summary>
    /// The numbers left for this unknown while a solver asks whether <paramref name="asked"/> could be <paramref name="value"/>. Good until
    /// the next call.
    /// </summary>
    public List<float> ValuesGiven(Domain asked, float value)
    {
        if (asked != this) return values;
        singleValue[0] = value;
        return singleValue;
    }

    public string ValuesText =>
        values.Count == 0 ? "EMPTY" : string.Join(", ", values.Select(value => value.ToString(CultureInfo.InvariantCulture)));

    public override string ToString() => $"{Name} {ValuesText}";
}
