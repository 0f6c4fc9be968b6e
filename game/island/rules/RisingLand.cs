namespace Varnhold.SetRules;

/// <summary>Lets land rise only away from the side that players see first, so that nothing high hides what lies behind it.</summary>
public sealed class RisingLand : SetRule, IAllowPlacement
{
    /// <summary>The share of the island's depth that each storey stands back.</summary>
    const float stepBack = 0.2f;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.allowPlacement.Add(this);
    }

    public bool AllowPlacement(Vector3 position, Placement placement, DominoSolver solver) =>
        position.Z >= MathF.Floor(position.Y * stepBack * solver.size.z);
}
