namespace Varnhold;

/// <summary>A cell of an island: which pieces could still fill it, and which one does.</summary>
public sealed class Slot
{
    public enum State : byte
    {
        Unclear = 0,

        /// <summary>Soldiers can get here once something stands here.</summary>
        Open = 1,

        Navigable = 2,
    }

    public readonly Int3 position;

    /// <summary>The next cell on each side; null beyond the grid.</summary>
    public readonly Slot?[] neighbours = new Slot?[6];

    public readonly CornerSlot[] corners = new CornerSlot[8];

    /// <summary>The piece that was placed here.</summary>
    public Domino? domino;

    /// <summary>The normal of the piece's claim on this cell.</summary>
    public Vector3 normal;

    public State state;

    /// <summary>
    /// All candidates that the cell had at the start, by the number of the claim with which they
    /// would fill it. Those that have been removed since stay in their place: look at their state.
    /// </summary>
    public readonly Domino?[] candidates;

    /// <summary>How many candidates are left.</summary>
    public int candidateCount;

    /// <summary>How many candidates show a key on a side: at side × keys + key.</summary>
    readonly ushort[] faceCounts;

    readonly int keyCount;
    readonly ushort[] savedFaceCounts;
    int savedCandidateCount;
    Domino? savedDomino;
    Vector3 savedNormal;

    public Slot(Int3 position, int claimCount, int keyCount)
    {
        this.position = position;
        this.keyCount = keyCount;
        candidates = new Domino?[claimCount];
        faceCounts = new ushort[6 * keyCount];
        savedFaceCounts = new ushort[6 * keyCount];
    }

    public bool hasDomino => domino is not null;

    public void AddCandidate(Domino candidate, Claim claim)
    {
        candidates[claim.number] = candidate;
        candidateCount++;
        for (var side = 0; side < 6; side++) faceCounts[side * keyCount + claim.keys[side]]++;
    }

    public int CountShowing(int side, int key) => faceCounts[side * keyCount + key];

    /// <summary>Counts off a candidate that showed a key on a side, and says how many are left that do.</summary>
    internal int CountDown(int side, int key) => --faceCounts[side * keyCount + key];

    public void SaveState()
    {
        faceCounts.CopyTo(savedFaceCounts, 0);
        (savedCandidateCount, savedDomino, savedNormal) = (candidateCount, domino, normal);
    }

    /// <summary>Brings back the candidates and the piece that the cell had at the last save.</summary>
    public void RestoreState()
    {
        savedFaceCounts.CopyTo(faceCounts, 0);
        (candidateCount, domino, normal) = (savedCandidateCount, savedDomino, savedNormal);
        state = State.Unclear;
    }

    public override string ToString() => $"Slot {position}: {domino?.ToString() ?? candidateCount + " candidates"}";
}
