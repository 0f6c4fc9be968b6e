namespace Varnhold.Skerrywar;

/// <summary>Aims at spots to which something can be thrown, over all that stands between.</summary>
public sealed class BallisticTargeter : Component, ITargeter
{
    /// <summary>The farthest throw: its speed, and how steep it is, in degrees.</summary>
    public float referenceLaunchSpeed = 5.2f, referenceAngle = 65;

    /// <summary>Factor on gravity for the missile, which falls more slowly than other things.</summary>
    public float projectileGravityScale = 0.75f;

    /// <summary>The layers that stop the missile.</summary>
    public int layers;

    /// <summary>How high above the ground the missile may come down.</summary>
    public float testVerticalOffset = 0.15f;

    IProjectileSolver? solver;

    public float GetProjectileGravity() => Physics.Gravity.Y * projectileGravityScale;

    public IProjectileSolver GetSolver() => solver ??= Get<IProjectileSolver>()!;

    public bool IsTargetable(NavSpot from, NavSpot to, ref int reason)
    {
        if (from == to) return false;
        Vector3 start = from.Transform.Position, target = to.Transform.Position;
        var (way, gravity) = (target - start, GetProjectileGravity());
        var farthest = Ballistics.VelocityFromAngle(referenceLaunchSpeed, referenceAngle * Maths.DegreesToRadians);
        if (!Ballistics.IsUnderParabola(Ballistics.ToPlanar(way), farthest, Physics.Gravity.Y)) return false;
        if (!GetSolver().SolveProjectile(Ballistics.ToPlanar(way), gravity, out var planar, out var flightTime)) return false;

        var velocity = Ballistics.FromPlanar(planar, way);
        var apexTime = Ballistics.TimeToApex(planar.Y, gravity);
        var apex = start + Ballistics.PositionAtTime(velocity, gravity, apexTime);
        var descent = start + Ballistics.PositionAtTime(velocity, gravity, (apexTime + flightTime) / 2);
        return IsFree(start, apex) && IsFree(apex, descent) && IsFree(descent, target + Vector3.UnitY * testVerticalOffset);
    }

    bool IsFree(Vector3 from, Vector3 to) => !Physics.Raycast(from, to - from, out _, Vector3.Distance(from, to), layers);
}
