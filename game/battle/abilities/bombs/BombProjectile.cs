namespace Varnhold.Skerrywar;

/// <summary>Tumbles through the air and bursts where it comes down, or at the feet of whoever had to drop it.</summary>
public sealed class BombProjectile : PoolablePrefab, IThrowable
{
    /// <summary>Seconds after which nothing more is to be seen of it.</summary>
    const float smokeTime = 4;

    // Set by the template

    /// <summary>What is seen of it until it bursts.</summary>
    public SceneObject visible = null!;

    /// <summary>Tumbles in the air.</summary>
    public Transform rotator = null!;

    /// <summary>When it comes down without any other, and when it is dropped.</summary>
    public ExplosionDef? explosionDefinition, droppedExplosion;

    /// <summary>End over end, in degrees a second; and how far it is turned when it leaves the hand.</summary>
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

    /// <summary>Says what will become of it. It is not on its way yet.</summary>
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

    /// <summary>It bursts a moment later: whoever is just falling over must have come down before a blast can throw him.</summary>
    public void Drop()
    {
        if (thrower.IsDestroyed) return;    // with all that he held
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
