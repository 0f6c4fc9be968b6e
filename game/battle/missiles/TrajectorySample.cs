namespace Varnhold.Skerrywar;

/// <summary>The shot that hits a certain target, in the world. Points are seen from where the missile is shot.</summary>
/// <param name="dirXZ">Direction along the ground towards the target.</param>
public readonly record struct TrajectorySample(Vector2 dirXZ, TrajectoryUtility.Attributes attributes)
{
    public Vector3 startVelocity => Lift(attributes.startVelocity);

    public Vector3 impactVelocity => Lift(attributes.impactVelocity);

    public Vector3 highPoint => Lift(attributes.highPoint);

    public Vector3 midPoint => Lift(attributes.midPoint);

    /// <summary>Seconds until the missile hits.</summary>
    public float impactTime => attributes.impactTime;

    public float validity => attributes.validity;

    /// <summary>Whether there is such a shot.</summary>
    public bool valid => attributes.valid;

    /// <summary>Turns a point in the plane of the shot into one in the world.</summary>
    public Vector3 Lift(Vector2 point) => new(dirXZ.X * point.X, point.Y, dirXZ.Y * point.X);
}
