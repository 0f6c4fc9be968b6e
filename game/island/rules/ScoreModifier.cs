namespace Varnhold.SetRules;

/// <summary>Makes a set stand more or less readily than others.</summary>
public sealed class ScoreModifier : SetRule
{
    public float factor = 1;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.weight *= factor;
    }
}
