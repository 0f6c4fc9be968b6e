namespace Varnhold.SetRules;

/// <summary>Keeps a set below a dome that is highest over the middle of the island.</summary>
public sealed class ProfileLimits : SetRule, IAllowPlacement
{
    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.allowPlacement.Add(this);
    }

    public bool AllowPlacement(Vector3 position, Placement placement, DominoSolver solver)
    {
        var fromMiddle = Math.Max(FromMiddle(position.X, solver.size.x), FromMiddle(position.Z, solver.size.z));
        var height = position.Y / solver.size.y;
        return fromMiddle * fromMiddle + height * height <= 1;
    }

    /// <summary>0 in the middle of the grid, 1 in its outermost cells.</summary>
    static float FromMiddle(float at, int cells) => cells > 1 ? Math.Abs(2 * at / (cells - 1) - 1) : 0;
}
