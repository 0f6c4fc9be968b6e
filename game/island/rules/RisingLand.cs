namespace Varnhold.SetRules;

/// <summary>
/// Lets land rise only away from the corner that players see first, so that beaches lie before them and nothing high hides
/// what is behind it.
/// </summary>
public sealed class RisingLand : SetRule, IAllowPlacement
{
    /// <summary>
    /// The share of the island's depth that each storey stands back from its southern side, and the share of the diagonal
    /// from its south-western corner.
    /// </summary>
    const float fromSide = 0.2f, fromCorner = 0.24f;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.allowPlacement.Add(this);
    }

    public bool AllowPlacement(Vector3 position, Placement placement, DominoSolver solver) =>
        position.Z >= MathF.Floor(position.Y * fromSide * solver.size.z)
        && position.X + position.Z >= MathF.Floor(position.Y * fromCorner * (solver.size.x + solver.size.z));
}
