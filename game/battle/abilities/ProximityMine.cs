namespace Varnhold.Skerrywar;

/// <summary>Lies on the ground until an enemy comes near, then jumps up and bursts.</summary>
public sealed class ProximityMine : PoolablePrefab
{
    /// <summary>What one mine has to know while it is in use.</summary>
    struct MineData
    {
        public Agent? owner;
        public Faction? side;
        public NavPos navPos;
        public ExplosionDef? explosionDef;

        /// <summary>Walking distance at which an enemy sets the mine off.</summary>
        public float detectionRadius;
    }

    /// <summary>Seconds before the mine watches out, so that the hero who has laid it gets away.</summary>
    const float armingTime = 0.5f;

    const float gravity = -15;

    static readonly int triggeredAnim = Animator.Id("Triggered");
    static readonly AudioEventReference jumpSound = "Sfx/Mine/Jump";

    /// <summary>The mine's shadow, seen while the mine lies on the ground, and its body.</summary>
    public Transform shade = null!, rotatedBody = null!;

    /// <summary>What the mine bursts into.</summary>
    public ParticleEffect explosion = null!;

    /// <summary>The mark that the mine leaves on the ground.</summary>
    public SpriteStamp stamp = null!;

    readonly AgentStateRoot root = new(4);
    readonly BallisticFlight flight = new();
    IProjectileSolver solver = null!;
    Animator animator = null!;
    MineData data;

    public AgentState carriedState { get; private set; } = null!;
    public AgentState flyingState { get; private set; } = null!;
    public AgentState placedState { get; private set; } = null!;

    protected internal override void OnPoolCreated()
    {
        (animator, solver) = (Get<Animator>()!, Get<IProjectileSolver>()!);
        carriedState = new("Carried", root, exclusive: true);
        flyingState = new("Flying", root, exclusive: true);
        placedState = new("Placed", root, exclusive: true);
        flyingState.AddUpdate(FlyStep);
        placedState.AddUpdate(Watch);
    }

    protected internal override void OnPoolReturned()
    {
        data = default;
        shade.Object.Active = false;
    }

    /// <summary>Gets the mine ready for the hero who carries it from now on.</summary>
    public void Arm(Agent owner, ExplosionDef explosion, float detectionRadius)
    {
        data = new() { owner = owner, side = owner.faction, explosionDef = explosion, detectionRadius = detectionRadius };
        carriedState.Activate();
    }

    public void Throw(NavPos target)
    {
        data.navPos = target;
        JoinIsland();
        flight.Launch(Transform.Position, target.worldPosition, gravity, solver);
        flyingState.Activate();
    }

    void JoinIsland() => Object.SetParent(data.navPos.island!.runContainer!.Object);

    void FlyStep()
    {
        flight.Advance();
        if (flight.IsFinished) Land(data.navPos);
        else Transform.Position = flight.Position;
    }

    public void Land(NavPos place)
    {
        data.navPos = place;
        JoinIsland();
        Transform.Position = place.worldPosition;
        rotatedBody.Rotation = Maths.LookRotation(place.normal + Vector3.UnitY);
        shade.Rotation = Maths.LookRotation(place.normal);
        shade.Object.Active = true;
        placedState.Activate();
    }

    void Watch()
    {
        if (placedState.timeActive < armingTime || data.side?.enemy.FlowField is not { } enemies
            || enemies.GetDistance(data.navPos) >= data.detectionRadius) return;
        placedState.Deactivate();
        animator.Play(triggeredAnim);
        FightSounds.PlayCombatEvent(jumpSound, this);
    }

    /// <summary>Called by the clip when the mine bursts.</summary>
    public void Explode()
    {
        shade.Object.Active = false;
        explosion.Play();
        stamp.Stamp(data.navPos, 1);
        data.navPos.island?.painter.Paint(new(data.navPos.worldPosition, new(0.5f)), Painter.sootColor);
        // If the hero has fallen, the mine counts as that of somebody else on his side, or it would not know friend from foe.
        var source = data.owner.Alive() ?? data.side?.agents.FirstOrDefault();
        AreaBlast.ExplodeAtNavPos(data.navPos, Chance.Main.InUnitSphere(), data.explosionDef, Object, source);
    }

    /// <summary>Called by the clip when nothing more is seen of the mine.</summary>
    public void Done() => ReturnToPool();

    protected override void OnUpdate() => root.UpdateStates();
}
