namespace ArcConsistency;

/// <summary>Yes or no: 1 or 0.</summary>
public sealed class DomainBool : Domain
{
    static readonly List<float> BoolValues = [0, 1];

    protected override List<float> InitialValues() => BoolValues;

    /// <summary>Whether the unknown is settled, and a yes.</summary>
    public bool IsTrue => values is [1];
}
