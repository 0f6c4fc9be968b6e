using System.Globalization;

namespace ArcConsistency;

/// <summary>One unknown of a puzzle: the numbers that it may still be.</summary>
public abstract class Domain : Component
{
    /// <summary>What is left while a solver works, and its answer afterwards.</summary>
    public List<float> values = [];

    /// <summary>The rules that concern it.</summary>
    [NotCloned]
    public List<Arc> arcs { get; } = [];

    readonly List<float> singleValue = [0];

    /// <summary>All it could be. To be read only: it may be shared.</summary>
    protected abstract List<float> InitialValues();

    public List<float> AllValues => InitialValues();

    public void ResetValues()
    {
        values.Clear();
        values.AddRange(InitialValues());
    }

    /// <summary>What it can be while a solver asks whether <paramref name="asked"/> could be <paramref name="value"/>. Good until the next call.</summary>
    public List<float> ValuesGiven(Domain asked, float value)
    {
        if (asked != this) return values;
        singleValue[0] = value;
        return singleValue;
    }

    public string ValuesText => values.Count == 0 ? "EMPTY" : string.Join(", ", values.Select(value => value.ToString(CultureInfo.InvariantCulture)));

    public override string ToString() => $"{Name} {ValuesText}";
}
