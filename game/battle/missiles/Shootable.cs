namespace Varnhold.Skerrywar;

/// <summary>An arrow or an axe: something that a soldier holds and shoots, and that then flies on its own.</summary>
/// <remarks>
/// The missile calculates its own flight and asks with rays what lies ahead. Once it has bounced off something, it tumbles as a body of the
/// physics until it comes to rest.
/// </remarks>
public abstract class Shootable : SelfPoolingPrefab
{
    /// <summary>
    /// Fastest spin of a tumbling missile, in radians a second: faster than other things, but slow enough for the eye to follow.
    /// </summary>
    const float fastestSpin = 30;

    public readonly WeakRef<Agent> shooter = new();
    readonly AgentStateRoot stateRoot = new(4);

    protected ProjectileState flight;
    protected int risingMask, fallingMask, groundMask;

    /// <summary>Number of the layer with the enemy's bodies.</summary>
    protected int targetLayer;

    protected AttackSettings attackSettings { get; private set; }

    /// <summary>Factor on the damage, as of when the missile was shot.</summary>
    public float damageMultiplier { get; private set; } = 1;

    protected RigidBody rigidBody { get; private set; } = null!;

    protected Collider collider { get; private set; } = null!;

    public AgentState RootState => stateRoot.rootState;

    public AgentState heldState { get; private set; } = null!;

    /// <summary>Active while the missile is on its way, together with one of the next two states.</summary>
    public AgentState flyingState { get; private set; } = null!;

    public AgentState projectilingState { get; private set; } = null!;

    public AgentState tumblingState { get; private set; } = null!;

    protected override void OnInstantiated()
    {
        rigidBody = Get<RigidBody>()!;
        rigidBody.Kinematic = true;
        rigidBody.AngularSpeedLimit = fastestSpin;
        collider = Get<Collider>()!;
        collider.Enabled = false;
        Object.Layer = GameLayers.debris.number;

        heldState = new("Held", RootState, active: true, exclusive: true);
        flyingState = new("Flying", RootState, exclusive: true);
        tumblingState = new("Tumbling", flyingState, exclusive: true);
        projectilingState = new("Projectiling", flyingState, exclusive: true);
        projectilingState.onEnter += () =>
        {
            ReturnToParent();
            Transform.LocalScale = Vector3.One;
        };
        tumblingState.onEnter += ReturnToParent;
        tumblingState.AddUpdate(() => { if (rigidBody.IsAsleep) ReturnToPool(); });    // what it lies on may go away
        tumblingState.onActiveChanged += tumbles => (rigidBody.Kinematic, collider.Enabled) = (!tumbles, tumbles);
        heldState.onActiveChanged += isHeld => rigidBody.Interpolate = !isHeld;
    }

    protected override void OnSpawned() => heldState.Activate();

    /// <summary>Shoots the missile from where it is.</summary>
    /// <param name="velocity">The velocity of the shot, in units a second.</param>
    /// <param name="risingMask">Layers that the missile may hit on its way up, besides enemies.</param>
    /// <param name="fallingMask">Layers that it may hit on its way down.</param>
    public virtual void Shoot(Agent shooter, Vector3 velocity, ProjectileSettings settings, AttackSettings attack, int risingMask,
        int fallingMask)
    {
        damageMultiplier = shooter.damageMultiplier;
        this.shooter.Target = shooter;
        attackSettings = attack;
        flight = new(velocity, settings);
        flight.position += Transform.Position;
        Transform.SetPose(flight.position, Maths.LookRotation(velocity));
        rigidBody.Drag = settings.drag;
        ReturnToParent();

        var enemies = shooter.IsEnglish ? GameLayers.viBodies : GameLayers.enBodies;
        targetLayer = enemies.number;
        this.risingMask = risingMask | enemies.mask;
        this.fallingMask = fallingMask | enemies.mask;
        if (shooter.IsEnglish) this.fallingMask |= GameLayers.longshipModules.mask;    // raiders are hit on their ships, too
        groundMask = GameLayers.moduleSurfacesMask;
        projectilingState.Activate();
    }

    /// <summary>Adds to the missile's strength until it is shot again.</summary>
    public void Strengthen(AttackSettings extra) => attackSettings = AttackSettings.Sum(attackSettings, extra);

    protected override void OnPhysicsStep() => RootState.UpdateTree();

    /// <summary>The hit on a victim whom the missile meets now.</summary>
    protected Attack MakeAttack(Vector3 at, string soundGroup, ReusableEffect? effect) =>
        new(attackSettings, damageMultiplier, flight.velocity, at, this, shooter.Target?.squad, soundGroup, effect);

    /// <summary>Layers that the missile may hit at this moment of its flight.</summary>
    protected int CurrentMask => flight.velocity.Y > 0 ? risingMask : fallingMask;

    /// <summary>Moves the missile's object to where the flight is now.</summary>
    protected void MoveAlong() => rigidBody.MoveTo(flight.position, Maths.LookRotation(flight.velocity));

    protected bool IsUnderWater => Transform.Position.Y < WorldConstants.waterLevel;

    /// <summary>The place on the surface of the water above the missile.</summary>
    protected Vector3 WaterSurface => Transform.Position with { Y = WorldConstants.waterLevel };

    /// <summary>Lets the missile bounce off things as a body of the physics from now on.</summary>
    protected void Tumble(Vector3 velocity, Vector3 spin)
    {
        tumblingState.Activate();
        (rigidBody.Velocity, rigidBody.AngularVelocity) = (velocity, spin);
    }
}
