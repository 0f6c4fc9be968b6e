namespace Varnhold.Skerrywar;

/// <summary>A ball that flies and rolls like a thrown soldier, who follows it.</summary>
public sealed class Ragdoll : SelfPoolingPrefab, IContactHandler
{
    /// <summary>
    /// Changes in each physics step: the share of the ball's speed that is left, and the speed that it gains downwards. Flights are short
    /// and steep, so that the player can follow them.
    /// </summary>
    const float speedLeft = 0.95f, fall = 0.4f;

    [NotCloned] public Ragdoller? owner;

    RigidBody? knownBody;
    SphereCollider? knownBall;

    public RigidBody body => knownBody ??= Get<RigidBody>()!;

    public SphereCollider ball => knownBall ??= Get<SphereCollider>()!;

    protected override void OnPhysicsStep()
    {
        if (!body.Kinematic && !body.IsAsleep) body.Velocity = body.Velocity * speedLeft - Vector3.UnitY * fall;
    }

    public void OnContact(Contact contact) => owner.Alive()?.OnContact(contact);

    public void OnContactStay(Contact contact) => owner.Alive()?.OnContactStay(contact);
}
