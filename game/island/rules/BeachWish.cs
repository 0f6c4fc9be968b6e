namespace Varnhold.SetRules;

/// <summary>The more shore for longships a level asks for, the more readily the modules of the set stand.</summary>
public sealed class BeachWish : SetRule
{
    /// <summary>What a unit of beach for each cell of the island's width adds to the weight.</summary>
    public float factor = 1.5f;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.weight *= 1 + factor * solver.minimumBeach / solver.size.x;
    }
}
