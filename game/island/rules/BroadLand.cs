namespace Varnhold.SetRules;

/// <summary>
/// Keeps land from running out into strips with room for a single soldier, and from
/// having pits and ditches as narrow as that. Both still happen, but seldom.
/// </summary>
public sealed class BroadLand : SetRule, IOnPlaced
{
    /// <summary>The share that is left of the score of a piece that would make a strip or a ditch.</summary>
    const float narrow = 0.05f;

    static readonly Int3[] ways = [new(1, 0, 0), new(-1, 0, 0), new(0, 0, 1), new(0, 0, -1)];

    public override void Register(DominoSolver solver, IReadOnlyList<DominoType> types)
    {
        foreach (var type in types) type.onPlaced.Add(this);
    }

    public bool OnPlaced(Domino domino, DominoSolver solver)
    {
        for (var i = 0; i < 4; i++)
        {
            var corner = domino.position + new Int3(i & 1, 0, i >> 1);
            foreach (var way in ways)
            {
                Widen(corner, way, solver);
                Widen(corner - way, way, solver);
            }
        }
        return true;
    }

    /// <summary>Looks at three corners in a row, of which the middle one should be like one of the others.</summary>
    static void Widen(Int3 first, Int3 way, DominoSolver solver)
    {
        CornerSlot.CornerState one = StateOf(first, solver), two = StateOf(first + way, solver), three = StateOf(first + way * 2, solver);
        if (one == CornerSlot.CornerState.Unclear) return;
        if (two == CornerSlot.CornerState.Unclear && three == one) Wish(first + way, one, solver);
        if (three == CornerSlot.CornerState.Unclear && two != CornerSlot.CornerState.Unclear && two != one)
            Wish(first + way * 2, two, solver);
    }

    static CornerSlot.CornerState StateOf(Int3 corner, DominoSolver solver) =>
        corner.x < 0 || corner.z < 0 || corner.x > solver.size.x || corner.z > solver.size.z
            ? CornerSlot.CornerState.Outside
            : solver.CornerSlotAt(corner).GetState();

    /// <summary>Makes pieces hardly wanted that would have a corner otherwise.</summary>
    static void Wish(Int3 corner, CornerSlot.CornerState state, DominoSolver solver)
    {
        for (var i = 0; i < 8; i++)
        {
            var cell = corner - WorldConstants.cubeCornerCells[i];
            if (!solver.Contains(cell) || solver.SlotAt(cell) is not { hasDomino: false } slot) continue;
            foreach (var number in solver.ClaimsWithCorner(i, inside: state != CornerSlot.CornerState.Inside))
                if (slot.candidates[number] is { state: Domino.State.idle } other) other.score *= narrow;
        }
    }
}
