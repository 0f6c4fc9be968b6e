namespace Varnhold.SetRules;

/// <summary>Keeps a set to some of the storeys: each limit is a number of storeys plus a share of the island's height.</summary>
public sealed class HeightRules : SetRule, IAllowPlacement
{
    public int minHeightOffset;
    public float minHeightFactor;
    public int maxHeightOffset;
    public float maxHeightFactor = 1;

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.allowPlacement.Add(this);
    }

    public bool AllowPlacement(Vector3 position, Placement placement, DominoSolver solver)
    {
        var low = minHeightFactor * solver.size.y + minHeightOffset;
        var high = maxHeightFactor * solver.size.y + maxHeightOffset;
        return low <= position.Y && position.Y <= high;
    }
}
