namespace Varnhold.Skerrywar;

/// <summary>
/// A missile on its way, seen from where it was shot. It moves by steps of physics, both in battle and when shots are worked out in
/// advance.
/// </summary>
public struct ProjectileState(Vector3 velocity, ProjectileSettings settings)
{
    public Vector3 position = velocity.Normalised() * settings.startOffset;
    public Vector3 velocity = velocity;
    public readonly ProjectileSettings settings = settings;

    public void Step()
    {
        velocity -= velocity * (Time.PhysicsStep * settings.drag);
        velocity.Y -= settings.gravity * Time.PhysicsStep;
        Advance(Time.PhysicsStep);
    }

    /// <summary>Moves the missile straight on.</summary>
    public void Advance(float time) => position += velocity * time;
}
