namespace Varnhold.Skerrywar;

/// <summary>
/// A pot or another thing that tumbles through the air and bursts where it comes down, or at the feet of a hero who had to drop it.
/// </summary>
public sealed class BombProjectile : PoolablePrefab, IThrowable
{
    /// <summary>Seconds after the blast at which the last smoke is gone.</summary>
    const float smokeTime = 4;

    // Set by the template

    /// <summary>The part that is seen until the thing bursts.</summary>
    public SceneObject visible = null!;

    /// <summary>The part that tumbles in the air.</summary>
    public Transform rotator = null!;

    /// <summary>The usual blast if none is given with the throw, and the blast of a thing that was dropped.</summary>
    public ExplosionDef? explosionDefinition, droppedExplosion;

    /// <summary>How fast the thing turns end over end, in degrees a second, and how far it is turned when it leaves the hand.</summary>
    public float angularVelocity = 90, startAngle = 90;

    readonly AgentStateRoot root = new(2);
    readonly BallisticFlight flight = new();
    ParticleEffect? trail;
    ExplosionDef? explosion;
    IProjectileSolver solver = null!;
    Agent thrower = null!;
    NavPos target;
    float gravity;

    public AgentState flyingState { get; private set; } = null!;
    public AgentState dyingState { get; private set; } = null!;

    protected internal override void OnPoolCreated()
    {
        trail = GetBelow<ParticleEffect>(inactive: true);
        flyingState = new("Flying", root, exclusive: true);
        dyingState = new("Dying", root, exclusive: true);
        flyingState.onEnter += () => trail?.Play();
        flyingState.onExit += () => trail?.Stop();
        flyingState.AddUpdate(FlyStep);
        dyingState.AddUpdate(() => { if (dyingState.timeActive > smokeTime) ReturnToPool(); });
    }

    protected internal override void OnPoolReturned() => root.rootState.Deactivate();

    /// <summary>Prepares the throw. The thing is still in the hero's hand.</summary>
    public void Launch(NavPos target, IProjectileSolver solver, float gravity, Agent thrower, ExplosionDef? explosion)
    {
        (this.target, this.solver, this.gravity, this.thrower, this.explosion) = (target, solver, gravity, thrower, explosion);
        trail?.Stop();
    }

    public void AttachTo(Transform hand)
    {
        Object.SetParent(hand.Object);
        Transform.LocalPosition = Vector3.Zero;
        Transform.LocalRotation = rotator.LocalRotation = Quaternion.Identity;
    }

    public void SetVisible(bool value) => visible.Active = value;

    public void ThrowAt(Vector3 target)
    {
        flight.Launch(Transform.Position, target, gravity, solver);
        Object.SetParent(thrower.faction.island!.runContainer!.Object);
        flyingState.Activate();
    }

    /// <summary>
    /// Lets the thing burst a moment later: a hero who is just falling over must have come down before a blast can throw him.
    /// </summary>
    public void Drop()
    {
        if (thrower.IsDestroyed) return;    // then all that he held is gone too
        var place = thrower.navPos;
        if (!place.isValid) place = new(target.mesh!, thrower.Transform.Position, isWorldPoint: true, heightWeight: 1);
        Object.SetParent(thrower.faction.island!.runContainer!.Object);
        Transform.Position = place.worldPosition;
        CallAfter(() => Detonate(droppedExplosion, place), seconds: 0);
    }

    protected override void OnUpdate() => root.UpdateStates();

    void FlyStep()
    {
        flight.Advance();
        Transform.Position = flight.Position;
        rotator.Rotation = Maths.LookRotation(flight.InitialVelocity) * Maths.Euler(startAngle + flight.Elapsed * angularVelocity, 0, 0);
        if (flight.IsFinished) Detonate(explosion, target);
    }

    void Detonate(ExplosionDef? explosion, NavPos place)
    {
        dyingState.Activate();
        SetVisible(false);
        AreaBlast.ExplodeAtNavPos(place, Chance.Main.InUnitSphere(), explosion ?? explosionDefinition, Object, thrower.Alive());
    }
}
