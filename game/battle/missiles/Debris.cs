namespace Varnhold.Skerrywar;

/// <summary>A loose piece that falls. It stays where it comes to rest on walkable ground, and vanishes anywhere else.</summary>
public sealed class Debris : Component, IContactHandler
{
    /// <summary>Square of the distance from walkable ground at which a piece still counts as lying on it.</summary>
    const float groundReachSquared = 0.2f;

    /// <summary>A piece slower than this, in units a second, lies still.</summary>
    public float settleSpeed = 1;

    RigidBody? knownBody;

    RigidBody body => knownBody ??= Get<RigidBody>()!;

    protected override void OnUpdate()
    {
        var place = Transform.Position;
        if (place.Y >= WorldConstants.waterLevel) return;
        PrefabManager.Instance.splash?.PlayAt(place with { Y = 0 }, Vector3.UnitY);
        Object.Destroy();
    }

    public void OnContact(Contact contact) => DustParticles.Emit(contact.Point, contact.Normal);

    public void OnContactStay(Contact contact)
    {
        if (body.Velocity.Length() < settleSpeed && NavigationMesh.Current is { } ground)
        {
            var place = new NavPos(ground, Transform.Position, isWorldPoint: true, heightWeight: 1);
            if (place.isValid && Vector3.DistanceSquared(place.worldPosition, Transform.Position) < groundReachSquared)
            {
                body.Kinematic = true;
                Transform.Position = place.worldPosition;
                return;
            }
        }
        if (body.Velocity.Equals(Vector3.Zero)) Object.Destroy();
    }
}
