namespace Varnhold.Skerrywar;

public enum CliffDropFailure
{
    /// <summary>The squad stands on the beach.</summary>
    TooLow = 0,
    /// <summary>The squad can't get there: the place is not below, or something is in the way.</summary>
    TooFar = 1,
    /// <summary>Nobody would survive the leap.</summary>
    TooHigh = 2,
}

/// <summary>Aims at spots below a cliff on whose edge the squad stands.</summary>
public sealed class CliffDropTargeter : Component, ITargeter
{
    /// <summary>The farthest leap on the ground, squared: it reaches the spots around the squad's own, also across.</summary>
    const float MaxHorizontalDistanceSquared = 2.1f;

    /// <summary>How high above the ground the way has to be free: people leap over lower things.</summary>
    const float RayRaise = 0.5f;

    /// <summary>The lowest cliff. Spots whose heights differ by less are level.</summary>
    const float lowest = 0.1f;

    static readonly string[] reasonTerms =
    [
        "UPGRADES/COMMON/TOOLTIPS/PLUNGE_TOO_LOW", "UPGRADES/COMMON/TOOLTIPS/PLUNGE_TOO_FAR", "UPGRADES/COMMON/TOOLTIPS/PLUNGE_TOO_HIGH",
    ];

    /// <summary>Where leaps begin, seen from the spot. Some lead past a corner, and one free way is enough.</summary>
    static readonly Vector3[] starts = [new(0, 0, 0.1f), new(0.1f, 0, 0), new(0, 0, -0.1f), new(-0.1f, 0, 0)];

    /// <summary>The layers that nobody gets through.</summary>
    public int layers;

    [NotCloned] public float maxDropHeight = 2;

    public bool IsTargetable(NavSpot from, NavSpot to, ref int reason)
    {
        if (from == to) return false;
        Vector3 start = from.Transform.Position, end = to.Transform.Position, way = end - start;
        if (start.Y < lowest) return Refuse(CliffDropFailure.TooLow, out reason);
        if (way.Flatten().LengthSquared() > MaxHorizontalDistanceSquared) return false;
        if (way.Y > -lowest) return Refuse(CliffDropFailure.TooFar, out reason);
        var edge = start + Vector3.UnitY * RayRaise;
        var above = end with { Y = edge.Y };
        if (Array.TrueForAll(starts, offset => Blocked(edge + offset, above)) || Blocked(above, end + Vector3.UnitY * RayRaise))
            return Refuse(CliffDropFailure.TooFar, out reason);
        return maxDropHeight + 0.05f >= -way.Y || Refuse(CliffDropFailure.TooHigh, out reason);
    }

    static bool Refuse(CliffDropFailure why, out int reason)
    {
        reason = (int)why;
        return false;
    }

    bool Blocked(Vector3 start, Vector3 end) => Physics.Raycast(start, end - start, out _, Vector3.Distance(start, end), layers);

    public string GetErrorTerm(int reason) => reason == ITargeter.noReason ? "" : reasonTerms[reason];

    public string GetRefusalTerm(int reason) =>
        reason == (int)CliffDropFailure.TooHigh ? GetErrorTerm(reason) : ITargeter.outOfReach;
}
