namespace Varnhold.Skerrywar;

/// <summary>Aims at spots on which the squad's arrows can rain.</summary>
public sealed class ArcheryTargeter : Component, ITargeter
{
    public TrajectoryUtility trajectoryCalculator = null!;

    /// <summary>Half the size of the box that has to get through to the spot; zero for a single arrow.</summary>
    public Vector3 boxCastHalfExtent = new(0.2f, 0, 0.2f);

    /// <summary>How high above the ground the arrows may come down.</summary>
    public float targetHeightOffset = 0.2f;

    /// <summary>The layers that stop arrows.</summary>
    public int layers;

    public bool IsTargetable(NavSpot from, NavSpot to, ref int reason) =>
        from != to && CanHit(to.Transform.Position, from.Transform.Position);

    public bool CanHit(Vector3 target, Vector3 launch)
    {
        var shot = trajectoryCalculator.Sample(target - launch);
        if (!shot.valid) return false;
        var middle = launch + shot.midPoint;
        return !Blocked(launch, middle) && !Blocked(middle, target + Vector3.UnitY * targetHeightOffset);
    }

    bool Blocked(Vector3 from, Vector3 to)
    {
        var (way, length) = (to - from, Vector3.Distance(from, to));
        return boxCastHalfExtent.Equals(Vector3.Zero)
            ? Physics.Raycast(from, way, out _, length, layers)
            : Physics.BoxCast(from, boxCastHalfExtent, Quaternion.Identity, way, out _, length, layers);
    }
}
