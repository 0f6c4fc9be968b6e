namespace Varnhold.Skerrywar;

/// <summary>
/// Formulas for throws without air resistance: in the upright plane through hand and target, x along the ground and y up.
/// </summary>
/// <remarks>Gravity is below 0. Angles are in radians, from the ground up.</remarks>
public static class Ballistics
{
    public static Vector2 ToPlanar(Vector3 offset) => new(offset.ToGround2D().Length(), offset.Y);

    /// <param name="direction">The direction of the throw. Only its part along the ground counts.</param>
    public static Vector3 FromPlanar(Vector2 planar, Vector3 direction) =>
        direction.Flatten().Normalised() * planar.X + Vector3.UnitY * planar.Y;

    public static Vector2 VelocityFromAngle(float speed, float angle) => new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * speed;

    public static void AngleAndSpeedSquared(Vector2 velocity, out float angle, out float speedSquared) =>
        (angle, speedSquared) = (MathF.Atan2(velocity.Y, velocity.X), velocity.LengthSquared());

    public static void AngleAndSpeedSquared(Vector3 velocity, out float angle, out float speedSquared) =>
        AngleAndSpeedSquared(ToPlanar(velocity), out angle, out speedSquared);

    /// <summary>Place at a time, seen from where it was thrown.</summary>
    public static Vector2 PositionAtTime(Vector2 velocity, float gravity, float time) =>
        velocity * time + Vector2.UnitY * (gravity * 0.5f * time * time);

    public static Vector3 PositionAtTime(Vector3 velocity, float gravity, float time) =>
        velocity * time + Vector3.UnitY * (gravity * 0.5f * time * time);

    public static float TimeToApex(float verticalSpeed, float gravity) => -verticalSpeed / gravity;

    /// <returns>False if the target does not lie below the line of the throw.</returns>
    public static bool SpeedSquaredForAngle(Vector2 target, float angle, float gravity, out float speedSquared)
    {
        speedSquared = 0;
        if (Math.Abs(angle) >= MathF.PI) return false;
        var (slope, cosine) = (MathF.Tan(angle), MathF.Cos(angle));
        if (target.Y >= slope * target.X) return false;
        speedSquared = target.X * gravity * target.X / (2 * cosine * cosine) / (target.Y - slope * target.X);
        return true;
    }

    public static bool SpeedSquaredForAngle(Vector3 target, float angle, float gravity, out float speedSquared) =>
        SpeedSquaredForAngle(ToPlanar(target), angle, gravity, out speedSquared);

    /// <summary>Finds the angle, to within a step, at which the slowest throw reaches the target.</summary>
    public static bool FindLowestSpeedAngle(Vector2 target, float minAngle, float maxAngle, float step, float gravity, out float angle,
        out float speedSquared)
    {
        angle = Math.Max(minAngle, MathF.Atan2(target.Y, target.X));
        speedSquared = float.MaxValue;
        var (limit, found) = (Math.Min(maxAngle, MathF.PI / 2), false);
        for (var candidate = angle + step; candidate < limit; candidate += step)
        {
            if (SpeedSquaredForAngle(target, candidate, gravity, out var needed) && needed < speedSquared)
                (angle, speedSquared, found) = (candidate, needed, true);
            else if (found) break;    // the speed first falls with the angle, and then only grows
        }
        return found;
    }

    public static bool FindLowestSpeedAngle(Vector3 target, float minAngle, float maxAngle, float step, float gravity, out float angle,
        out float speedSquared) =>
        FindLowestSpeedAngle(ToPlanar(target), minAngle, maxAngle, step, gravity, out angle, out speedSquared);

    /// <param name="apexHeight">Height of the highest point above the hand.</param>
    /// <returns>False if the target lies higher than that.</returns>
    public static bool SolveForApexHeight(Vector2 target, float apexHeight, float gravity, out Vector2 velocity, out float timeToApex,
        out float flightTime)
    {
        (velocity, timeToApex, flightTime) = (default, 0, 0);
        if (apexHeight < 0 || target.Y > apexHeight) return false;
        var up = MathF.Sqrt(-2 * gravity * apexHeight);
        timeToApex = -up / gravity;
        flightTime = timeToApex + MathF.Sqrt(2 * (target.Y - apexHeight) / gravity);
        velocity = new(flightTime > 0 ? target.X / flightTime : 0, up);
        return true;
    }

    public static bool SolveForHorizontalSpeed(Vector2 target, float horizontalSpeed, float gravity, out Vector2 velocity)
    {
        var time = target.X / horizontalSpeed;
        velocity = new(horizontalSpeed, target.Y / time - 0.5f * gravity * time);
        return true;
    }

    public static bool SolveForHorizontalSpeed(Vector3 target, float horizontalSpeed, float gravity, out Vector2 velocity) =>
        SolveForHorizontalSpeed(ToPlanar(target), horizontalSpeed, gravity, out velocity);

    /// <summary>Whether a throw passes above a point.</summary>
    public static bool IsUnderParabola(Vector2 point, Vector2 velocity, float gravity)
    {
        var time = point.X / velocity.X;
        return point.Y < time * velocity.Y + time * (gravity * 0.5f * time);
    }

    public static bool IsUnderParabola(Vector3 point, Vector3 velocity, float gravity) =>
        IsUnderParabola(ToPlanar(point), ToPlanar(velocity), gravity);
}
