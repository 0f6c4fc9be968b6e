namespace Varnhold.Skerrywar;

/// <summary>A soldier or raider: where he stands, how he fares, and his tree of states. What he does is up to his components.</summary>
/// <remarks>
/// Once a frame an agent asks where the enemy is and what its order says, runs its states, to which the components have bound their work,
/// and then walks as these have asked. <see cref="AgentUpdater"/> leads all agents through that.
/// </remarks>
public sealed partial class Agent : Soldier, IClickReceiver
{
    /// <summary>Told of a hit that the agent survived.</summary>
    public interface IPostAttack
    {
        /// <param name="knockback">How fast the hit threw the agent back.</param>
        /// <param name="goOn">Set it to false to keep the other components from being told.</param>
        void PostAttack(in Attack attack, float knockback, ref bool goOn);
    }

    /// <summary>Changes with the agent's looks.</summary>
    public interface IUpdateVisuals
    {
        void UpdateVisuals();
    }

    /// <summary>Where an agent turns to.</summary>
    /// <param name="dir">The direction in the world. Heights don't count; with zero the agent stays as it is.</param>
    /// <param name="speed">Degrees a second.</param>
    /// <param name="threshold">A turn by fewer degrees is not worth it.</param>
    public struct Look(Vector3 dir, float speed, float threshold)
    {
        public Vector3 dir = dir;
        public float speed = speed, threshold = threshold;
    }

    public const float usualRadius = 0.12f;

    /// <summary>Share of its size by which a soldier grows with every third level.</summary>
    const float growth = 0.06f;

    /// <summary>All agents in play, in the order in which they came.</summary>
    public static readonly List<Agent> allAgents = [];

    // Set by the template

    /// <summary>How fast the agent walks, in units a second. The ground may make it faster or slower.</summary>
    public float baseSpeed = 2;

    public float maxHealth = 1;

    /// <summary>Factor on the damage of the agent's own attacks.</summary>
    public float damageMultiplier = 1;

    /// <summary>The scale of the agent's object at which it is as large as a usual soldier.</summary>
    public float baseScale = 1;

    /// <summary>Seconds added to every stun that the agent deals.</summary>
    public float bonusStunTime;

    /// <summary>Factor on the damage of the agent's attacks at an enemy who is stunned.</summary>
    public float stunnedDamageMultiplier = 1;

    /// <summary>Heard when the agent is hit and survives.</summary>
    public AudioEventReference hitSound = AudioEventReference.none;

    /// <summary>The agent's shadow on the ground.</summary>
    public SpriteRenderer? groundSprite;

    // Set by the squad

    [NotCloned] public Faction faction = null!;
    [NotCloned] public Squad squad = null!;

    // Where the agent is

    [NotCloned] public NavPos navPos;

    /// <summary>Where the agent stands. The object that is seen follows in steps.</summary>
    [NotCloned] public Vector3 worldPosition;

    // What the components want in this frame

    /// <summary>
    /// The direction to walk in, on the ground's own scale. A length above 1 makes the agent no faster than <see cref="speed"/>.
    /// </summary>
    [NotCloned] public Vector3 heading;

    /// <summary>The pace to walk at, in units a second.</summary>
    [NotCloned] public float speed = 2;

    [NotCloned] public Look look;

    /// <summary>
    /// How easily its own people push the agent aside, and how easily the enemy does. It has no bearing on the agent's pace.
    /// </summary>
    [NotCloned] public float friendlyYield = 1, enemyYield = 1;

    // What others do to the agent

    /// <summary>The push away from agents that stand too near, on the ground's own scale.</summary>
    [NotCloned] public Vector3 push;

    /// <summary>The speed at which hits have thrown the agent, in the world.</summary>
    [NotCloned] public Vector3 knockback;

    [NotCloned] public float health = 1;

    /// <summary>The worst that enemies mean to do to the agent, as of this frame.</summary>
    [NotCloned] public float threat, secondaryThreat;

    // What the agent knows since the beginning of the frame

    /// <summary>The way to the nearest enemy, on the ground's own scale.</summary>
    [NotCloned] public float flowDistance;
    [NotCloned] public Vector3 flowDirection;

    /// <summary>What the flow field says about the nearest enemy.</summary>
    [NotCloned] public TriFlow.Data flowData = TriFlow.Data.empty;

    /// <summary>How far it is to where the agent's order leads, and which way.</summary>
    [NotCloned] public float orderDistance;
    [NotCloned] public Vector3 orderDirection;

    // What others want to know when they look for a target

    /// <summary>Whether the agent holds up a shield.</summary>
    [NotCloned] public bool shielded;

    /// <summary>Whether the agent is in the middle of a fight. Archers shoot at it nevertheless.</summary>
    [NotCloned] public bool untargetable;

    /// <summary>Whether the agent is down, so that nobody cares about it.</summary>
    [NotCloned] public bool excluded;

    [NotCloned] public float distanceWalked;

    /// <summary>Asked before a hit kills the agent; false keeps it alive.</summary>
    public Func<bool> canDie = static () => true;

    public event Action? Despawning;

    /// <summary>The agent is gone; told with the place where it was.</summary>
    public event Action<Vector3>? DespawnedAt;

    /// <summary>This agent hits another one: before and after. The first agent is the one who hits.</summary>
    public event Action<Agent, Agent, Attack>? DealingDamage, DamageDealt;

    /// <summary>The agent's squad was chosen, or is not any more. The last flag asks for the light that shows it.</summary>
    public event Action<Agent, bool, bool>? SelectionChanged;

    /// <summary>Called when the clip of a throw begins, and when the hand lets go. Each is called once and then forgotten.</summary>
    [NotCloned] public Action? startThrowCallback, throwCallback;

    readonly AgentStateRoot stateRoot = new(16);
    readonly FrameCache<float> controlCache;
    bool animationStarted;
    SphereCollider? knownCollider;

    public Agent() => controlCache = new(MeasureControl);

    // The parts, known from the set-up on

    public Body body { get; private set; } = null!;
    public Brain brain { get; private set; } = null!;
    public Stun? stun { get; private set; }
    public Ragdoller? ragdoller { get; private set; }
    public Animator animator { get; private set; } = null!;
    public SpriteAnimator? spriteAnimator { get; private set; }
    public BatchedSprite? groundBatch { get; private set; }
    public StaggeredTicker ticks { get; private set; } = null!;
    public Worry worry { get; private set; } = null!;

    /// <summary>The colour of the agent's squad, or that of the raiders.</summary>
    public Colour color { get; private set; }

    public List<AgentComponent> components { get; private set; } = [];
    public List<IAttackResponder> attackResponders { get; private set; } = [];
    public List<ITreatResponder> treatResponders { get; private set; } = [];
    public List<IPostAttack> postAttackResponders { get; private set; } = [];

    // The states

    public AgentState rootState => stateRoot.rootState;

    /// <summary>Active while the agent is in play, lives and stands on its feet. All that it does of itself hangs below this.</summary>
    public AgentState aliveAndGrounded { get; private set; } = null!;

    /// <summary>Active while the agent is in play.</summary>
    public AgentState spawned { get; private set; } = null!;

    /// <summary>Parent of the states of which an agent can only be in one at a time.</summary>
    public AgentState exclusives { get; private set; } = null!;

    public AgentState life { get; private set; } = null!;
    public AgentState dead { get; private set; } = null!;
    public AgentState alive { get; private set; } = null!;

    /// <summary>How the agent gets along: on its feet, or flying through the air.</summary>
    public AgentState navigation { get; private set; } = null!;

    public AgentState grounded { get; private set; } = null!;

    /// <summary>Active while the agent shows that it walks. Off while it shows something else.</summary>
    public AgentState moveAnimate { get; private set; } = null!;

    // What follows from the agent's size

    /// <summary>How large the agent is, compared with a usual soldier.</summary>
    public float SizeFactor => Transform.LocalScale.X / baseScale;

    public float Radius => SizeFactor * usualRadius;

    public float Mass => MathF.Pow(SizeFactor, 3);

    /// <summary>The ground that the agent takes, with some room around it.</summary>
    public float Area => Radius * Radius * 3.2f;

    public float CentreHeight => Transform.LocalScale.Y * 0.23f;

    /// <summary>The middle of the figure that is seen.</summary>
    public Vector3 GetCentre() => Transform.Position + Vector3.UnitY * CentreHeight;

    /// <summary>The point to aim at: above the place where the agent stands.</summary>
    public Vector3 GetPositionCentre() => worldPosition + Vector3.UnitY * CentreHeight;

    /// <summary>The way ahead, along the ground.</summary>
    public Vector3 SurfaceForward =>
        navPos.isValid ? Vector3.Cross(Transform.Right, navPos.transform!.TransformDirection(navPos.normal)) : Transform.Forward;

    public SphereCollider? collider => knownCollider.Alive() ?? (knownCollider = Get<SphereCollider>());

    public bool IsEnglish => faction.side == Faction.Side.English;

    public bool IsViking => faction.side == Faction.Side.Viking;

    /// <summary>The nearest enemy, if he stands on his feet.</summary>
    public Agent? FlowTarget => flowData.agent is { navPos.isValid: true } target ? target : null;

    public Brain? FlowTargetBrain => FlowTarget?.brain;

    /// <summary>How much of the ground here belongs to the agent's own side, 0 to 1.</summary>
    public float Control => controlCache;

    public bool IsThreatened => threat + secondaryThreat > 0;

    float MeasureControl()
    {
        var own = faction.FlowField?.GetAmount(navPos) ?? 0;
        var enemy = faction.enemy.FlowField?.GetAmount(navPos) ?? 0;
        return own + enemy > 0 ? own / (own + enemy) : 0;
    }

    /// <summary>Whether the agent can walk straight to another one.</summary>
    public bool CanReach(Agent? other) => other.Alive() is { aliveAndGrounded.isActive: true } present && navPos.TriCast(present.navPos);

    /// <summary>The T on the agent's own object; a new one, ready for use, if there is none yet.</summary>
    public T GetOrAddComponent<T>() where T : AgentComponent, new()
    {
        if (Get<T>() is { } existing) return existing;
        var added = Object.Add<T>();
        ((IAgentSetup)added).Setup(this);
        return added;
    }

    // What others and the components do with the agent

    /// <summary>An enemy says how much he means to do to the agent.</summary>
    public void ReportThreat(float first, float second)
    {
        threat = Math.Max(threat, first);
        secondaryThreat = Math.Max(secondaryThreat, second);
    }

    /// <summary>Whether the last animation is over, and none was begun in this frame.</summary>
    public bool AnimationFinished => !animationStarted && animator.IsFinished;

    public void PlayAnimation(int state)
    {
        animationStarted = true;
        animator.Play(state);
    }

    public void PlayAnimation(string state) => PlayAnimation(Animator.Id(state));

    /// <param name="at">How much of the animation is over already, 0 to 1.</param>
    public void PlayAnimation(int state, float at)
    {
        animationStarted = true;
        animator.Play(state, at);
    }

    /// <param name="done">Called at the end of the animation, unless something else is played before.</param>
    public void PlayAnimation(int state, Action done)
    {
        animationStarted = true;
        animator.Play(state, 0, done);
    }

    public void SetMoveAnimate(bool value) => moveAnimate.SetActive(value);

    /// <summary>Stops showing that the agent walks, for states that show something else while they are active.</summary>
    public void SuspendMoveAnimate(bool value) => moveAnimate.SetActive(!value);

    public void SetColliderEnabled(bool value)
    {
        if (collider is { } body) body.Enabled = value;
    }

    public void SetColliderDisabled(bool value) => SetColliderEnabled(!value);

    public void SetUntargetable(bool value) => untargetable = value;

    public void LookAt(Vector3 point, float speed, float threshold) => look = new(point - worldPosition, speed, threshold);

    public void SetLook(Vector3 direction, float speed, float threshold) => look = new(direction, speed, threshold);

    /// <summary>Turns the agent at once.</summary>
    public void FaceDirection(Vector3 direction)
    {
        var flat = direction.Flatten();
        if (flat.LengthSquared() >= 1e-5f) Transform.Rotation = Maths.LookRotation(flat);
    }

    /// <param name="factor">How large the agent becomes, compared with a usual soldier.</param>
    public void SetScale(float factor)
    {
        Transform.LocalScale = new(baseScale * factor);
        foreach (var sprite in AllBelow<BatchedSprite>(inactive: true)) sprite.RefreshScale();
    }

    /// <summary>Soldiers of a seasoned squad are larger, and may look different.</summary>
    public override void SetLevel(int level)
    {
        if (squad is EnglishSquad) SetScale(1 + growth * Math.Min((squad.level - 1) / 3, 3));
        foreach (var part in AllBelow<ILevelComponent>(inactive: true)) part.OnSetLevel(this, level);
    }

    public override void UpdateVisuals()
    {
        foreach (var part in AllBelow<IUpdateVisuals>(inactive: true)) part.UpdateVisuals();
    }

    public void HealToFull() => health = maxHealth;

    /// <summary>Gives the agent more health. It stays as badly hurt as before.</summary>
    public void AddMaxHealth(float more)
    {
        health *= (maxHealth + more) / maxHealth;
        maxHealth += more;
    }

    public void NotifyTreatFinished()
    {
        foreach (var responder in treatResponders) responder.OnTreatFinish();
    }

    public void SetNavPos(NavPos place) => navPos = place;

    public void CountAttack() => squad.CountAttack();

    /// <param name="showEffect">Show the light that falls on those who were just chosen.</param>
    public void RaiseSelectionChanged(bool selected, bool showEffect) => SelectionChanged?.Invoke(this, selected, showEffect);

    void IClickReceiver.OnPassedClick(ClickPasser sender, RayHit hit) => squad.Alive()?.clickReceiver?.OnPassedClick(sender, hit);

    // Called by animation clips

    public void StartThrow() => CallOnce(ref startThrowCallback);

    public void Throw() => CallOnce(ref throwCallback);

    static void CallOnce(ref Action? callback)
    {
        var once = callback;
        callback = null;
        once?.Invoke();
    }
}
