namespace Varnhold;

/// <summary>A corner between up to eight cells: whether they can still agree on solid ground there, and how much sky it sees.</summary>
public sealed class CornerSlot
{
    public enum CornerMode : byte { any = 0, inside = 1, outside = 2 }

    public enum CornerState { Outside = 0, Inside = 1, Unclear = 2 }

    /// <summary>The corner's place in the grid; corner (x, y, z) is the first corner of cell (x, y, z).</summary>
    public readonly Int3 position;

    public readonly CornerMode mode;

    /// <summary>How many candidates want the corner outside [0] and inside [1].</summary>
    readonly int[] candidateCounts = new int[2];

    /// <summary>
    /// How many candidates of each of the eight cells want the corner outside or inside: at corner of the cell × 2 + wish.
    /// </summary>
    readonly ushort[] counts = new ushort[16];

    readonly ulong[] blockedRays;
    readonly int rayCount;
    int blockedRayCount;

    readonly int[] savedCandidateCounts = new int[2];
    readonly ushort[] savedCounts = new ushort[16];
    readonly ulong[] savedBlockedRays;
    int savedBlockedRayCount;

    public CornerSlot(Int3 position, int rayCount, CornerMode mode = CornerMode.any)
    {
        this.position = position;
        this.mode = mode;
        this.rayCount = rayCount;
        blockedRays = new ulong[(rayCount + 63) / 64];
        savedBlockedRays = new ulong[blockedRays.Length];
    }

    public void AddCandidate(int corner, bool inside)
    {
        counts[corner * 2 + (inside ? 1 : 0)]++;
        candidateCounts[inside ? 1 : 0]++;
    }

    /// <summary>
    /// Counts off a candidate that wanted the corner inside, or outside. True if it was the last such candidate of its cell.
    /// </summary>
    internal bool CountDown(int corner, bool inside)
    {
        candidateCounts[inside ? 1 : 0]--;
        return --counts[corner * 2 + (inside ? 1 : 0)] == 0;
    }

    /// <summary>Whether there is still a candidate that wants the corner inside, or outside.</summary>
    public bool HasWish(bool inside) => candidateCounts[inside ? 1 : 0] > 0;

    public CornerState GetState() => candidateCounts[1] == 0 ? CornerState.Outside
        : candidateCounts[0] == 0 ? CornerState.Inside
        : CornerState.Unclear;

    public bool IsBlocked(int ray) => (blockedRays[ray / 64] >> (ray % 64) & 1) != 0;

    /// <summary>Notes that something solid stands in the way of one of the views. False if that was known.</summary>
    public bool BlockRay(int ray)
    {
        if (IsBlocked(ray)) return false;
        blockedRays[ray / 64] |= 1ul << ray % 64;
        blockedRayCount++;
        return true;
    }

    /// <summary>The share of the views that are free.</summary>
    public float Openness => 1 - (float)blockedRayCount / rayCount;

    public void Save()
    {
        candidateCounts.CopyTo(savedCandidateCounts, 0);
        counts.CopyTo(savedCounts, 0);
        blockedRays.CopyTo(savedBlockedRays, 0);
        savedBlockedRayCount = blockedRayCount;
    }

    public void Restore()
    {
        savedCandidateCounts.CopyTo(candidateCounts, 0);
        savedCounts.CopyTo(counts, 0);
        savedBlockedRays.CopyTo(blockedRays, 0);
        blockedRayCount = savedBlockedRayCount;
    }
}
