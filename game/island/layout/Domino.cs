namespace Varnhold;

/// <summary>
/// One way to fill some cells of an island: a placement at a place. In the end the domino stands there, or it is removed.
/// </summary>
public sealed class Domino(DominoType type, Int3 position) : IComparable<Domino>
{
    public enum State : byte
    {
        /// <summary>The domino is still a candidate.</summary>
        idle = 0,

        /// <summary>The domino was placed.</summary>
        done = 1,

        removing = 2,
    }

    public readonly DominoType type = type;
    public readonly Placement placement = type.placement;

    /// <summary>The cell in which the placement has its origin.</summary>
    public readonly Int3 position = position;

    public State state;
    State savedState;

    public float weight = type.weight;

    /// <summary>How much the domino is wanted in the present attempt.</summary>
    public float score;

    /// <summary>A number from 0 up to 1 that decides which of the placement's modules is shown.</summary>
    public float moduleChoice;

    public OrientedModule chosenModule => placement.modules[(int)(moduleChoice * placement.modules.Count)];

    public Box worldBounds => Moved(placement.bounds);
    public Box worldNavigableBounds => Moved(placement.navigableBounds);
    public Box worldOpenBounds => Moved(placement.openBounds);

    Box Moved(Box box) => box with { Centre = box.Centre + position };

    /// <summary>What the domino asks for in a cell of the grid.</summary>
    public Claim ClaimAt(Int3 cell) => placement.GetClaim(cell - position);

    /// <summary>Sorts dominoes, the highest score first.</summary>
    public int CompareTo(Domino? other) => other is null ? -1 : other.score.CompareTo(score);

    public void SaveState() => savedState = state;

    public void RestoreState() => state = savedState;

    public override string ToString() => $"{placement} at {position}, {state}";
}
