namespace Varnhold.Skerrywar;

/// <summary>
/// A missile on its way, seen from where it was shot. It moves by steps of physics, in a battle and when shots are worked out
/// before.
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

    /// <summary>Goes straight on.</summary>
    public void Advance(float time) => position += velocity * time;
}
