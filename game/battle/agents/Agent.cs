namespace Varnhold.Skerrywar;

/// <summary>A soldier or raider: where it stands, how it fares, and its tree of states. What it does is up to its components.</summary>
/// <remarks>
/// Once a frame it asks where the enemy is and what the order says, runs the states, to which the components have bound
/// their work, and then walks as these have asked. <see cref="AgentUpdater"/> leads everybody through that.
/// </remarks>
public sealed partial class Agent : Component, IClickReceiver
{
    /// <summary>Is told of a hit that was survived.</summary>
    public interface IPostAttack
    {
        /// <param name="knockback">How fast it threw the agent back.</param>
        /// <param name="goOn">Clear it to keep the others from being told.</param>
        void PostAttack(in Attack attack, float knockback, ref bool goOn);
    }

    /// <summary>Looks different when the agent's looks have changed.</summary>
    public interface IUpdateVisuals
    {
        void UpdateVisuals();
    }

    /// <summary>Where to turn.</summary>
    /// <param name="dir">In the world. Heights don't count; zero stays.</param>
    /// <param name="speed">Degrees a second.</param>
    /// <param name="threshold">Degrees that are not worth a turn.</param>
    public struct Look(Vector3 dir, float speed, float threshold)
    {
        public Vector3 dir = dir;
        public float speed = speed, threshold = threshold;
    }

    const float usualRadius = 0.12f;

    /// <summary>Share of its size by which a soldier grows with every third level.</summary>
    const float growth = 0.06f;

    /// <summary>All who are in play, in the order in which they came.</summary>
    public static readonly List<Agent> allAgents = [];

    // Set by the template

    /// <summary>In units a second. The way may be faster or slower.</summary>
    public float baseSpeed = 2;

    public float maxHealth = 1;

    /// <summary>On the damage of its own attacks.</summary>
    public float damageMultiplier = 1;

    /// <summary>The scale of its object at which it is as large as a usual soldier.</summary>
    public float baseScale = 1;

    /// <summary>Added to every stun that it deals, in seconds.</summary>
    public float bonusStunTime;

    /// <summary>On the damage of its attacks at somebody who is down.</summary>
    public float stunnedDamageMultiplier = 1;

    /// <summary>When it is hit and survives.</summary>
    public AudioEventReference hitSound = AudioEventReference.none;

    /// <summary>Its shadow on the ground.</summary>
    public SpriteRenderer? groundSprite;

    // Set by its squad

    [NotCloned] public Faction faction = null!;
    [NotCloned] public Squad squad = null!;

    // Its place

    [NotCloned] public NavPos navPos;

    /// <summary>Where it stands. Its object follows in steps.</summary>
    [NotCloned] public Vector3 worldPosition;

    // What its components wish for this frame

    /// <summary>Where to walk, on the ground's own scale; longer is not faster than <see cref="speed"/>.</summary>
    [NotCloned] public Vector3 heading;

    /// <summary>In units a second.</summary>
    [NotCloned] public float speed = 2;

    [NotCloned] public Look look;

    /// <summary>How easily its own people push it aside, and how easily the enemy does. It has no bearing on its pace.</summary>
    [NotCloned] public float friendlyYield = 1, enemyYield = 1;

    // What others do to it

    /// <summary>Away from those who stand too near, on the ground's own scale.</summary>
    [NotCloned] public Vector3 push;

    /// <summary>How fast hits have thrown it, in the world.</summary>
    [NotCloned] public Vector3 knockback;

    [NotCloned] public float health = 1;

    /// <summary>The worst that enemies mean to do to it, as of this frame.</summary>
    [NotCloned] public float threat, secondaryThreat;

    // What it knows since the beginning of the frame

    /// <summary>The way to the nearest enemy, on the ground's own scale.</summary>
    [NotCloned] public float flowDistance;
    [NotCloned] public Vector3 flowDirection;

    /// <summary>That enemy.</summary>
    [NotCloned] public TriFlow.Data flowData = TriFlow.Data.empty;

    /// <summary>The way that its order wants it to go.</summary>
    [NotCloned] public float orderDistance;
    [NotCloned] public Vector3 orderDirection;

    // What others want to know when they look for a target

    /// <summary>It has a shield up.</summary>
    [NotCloned] public bool shielded;

    /// <summary>It is in the middle of a fight. Archers shoot nevertheless.</summary>
    [NotCloned] public bool untargetable;

    /// <summary>It is down: nobody cares.</summary>
    [NotCloned] public bool excluded;

    [NotCloned] public float distanceWalked;

    /// <summary>Asked before a hit kills it.</summary>
    public Func<bool> canDie = static () => true;

    public event Action? Despawning;

    /// <summary>With its place in the world.</summary>
    public event Action<Vector3>? DespawnedAt;

    /// <summary>This agent hits another one: before and after. First the one who hits.</summary>
    public event Action<Agent, Agent, Attack>? DealingDamage, DamageDealt;

    /// <summary>Its squad was chosen, or is not any more. The last flag asks for the light that shows it.</summary>
    public event Action<Agent, bool, bool>? SelectionChanged;

    /// <summary>For the clips that throw something: called once, and forgotten.</summary>
    [NotCloned] public Action? startThrowCallback, throwCallback;

    readonly AgentStateRoot stateRoot = new(16);
    readonly FrameCache<float> controlCache;
    bool animationStarted;
    SphereCollider? knownCollider;

    public Agent() => controlCache = new(MeasureControl);

    // Its parts, from the set-up on

    public Body body { get; private set; } = null!;
    public Brain brain { get; private set; } = null!;
    public Stun? stun { get; private set; }
    public Ragdoller? ragdoller { get; private set; }
    public Animator animator { get; private set; } = null!;
    public SpriteAnimator? spriteAnimator { get; private set; }
    public BatchedSprite? groundBatch { get; private set; }
    public StaggeredTicker ticks { get; private set; } = null!;
    public Worry worry { get; private set; } = null!;

    /// <summary>The squad's, or the raiders'.</summary>
    public Colour color { get; private set; }

    public List<AgentComponent> components { get; private set; } = [];
    public List<IAttackResponder> attackResponders { get; private set; } = [];
    public List<ITreatResponder> treatResponders { get; private set; } = [];
    public List<IPostAttack> postAttackResponders { get; private set; } = [];

    // Its states

    public AgentState rootState => stateRoot.rootState;

    /// <summary>It is in play, lives and stands on its feet. All it does of itself hangs below this.</summary>
    public AgentState aliveAndGrounded { get; private set; } = null!;

    /// <summary>It is in play.</summary>
    public AgentState spawned { get; private set; } = null!;

    /// <summary>One thing at a time.</summary>
    public AgentState exclusives { get; private set; } = null!;

    public AgentState life { get; private set; } = null!;
    public AgentState dead { get; private set; } = null!;
    public AgentState alive { get; private set; } = null!;

    /// <summary>How it gets along: on its feet, or flying through the air.</summary>
    public AgentState navigation { get; private set; } = null!;

    public AgentState grounded { get; private set; } = null!;

    /// <summary>It is seen to walk. Off while it shows something else.</summary>
    public AgentState moveAnimate { get; private set; } = null!;

    // What follows from its size

    /// <summary>1 for a usual soldier.</summary>
    public float SizeFactor => Transform.LocalScale.X / baseScale;

    public float Radius => SizeFactor * usualRadius;

    public float Mass => MathF.Pow(SizeFactor, 3);

    /// <summary>The ground it takes, with some room.</summary>
    public float Area => Radius * Radius * 3.2f;

    public float CentreHeight => Transform.LocalScale.Y * 0.23f;

    /// <summary>Of what is seen of it.</summary>
    public Vector3 GetCentre() => Transform.Position + Vector3.UnitY * CentreHeight;

    /// <summary>What to aim at: above the place where it stands.</summary>
    public Vector3 GetPositionCentre() => worldPosition + Vector3.UnitY * CentreHeight;

    /// <summary>Ahead, along the ground.</summary>
    public Vector3 SurfaceForward => navPos.isValid ? Vector3.Cross(Transform.Right, navPos.transform!.TransformDirection(navPos.normal)) : Transform.Forward;

    public SphereCollider? collider => knownCollider.Alive() ?? (knownCollider = Get<SphereCollider>());

    public bool IsEnglish => faction.side == Faction.Side.English;

    public bool IsViking => faction.side == Faction.Side.Viking;

    /// <summary>The nearest enemy, if that is somebody on his feet.</summary>
    public Agent? FlowTarget => flowData.agent is { navPos.isValid: true } target ? target : null;

    public Brain? FlowTargetBrain => FlowTarget?.brain;

    /// <summary>How much of the ground here is its own side's, 0 to 1.</summary>
    public float Control => controlCache;

    public bool IsThreatened => threat + secondaryThreat > 0;

    float MeasureControl()
    {
        var own = faction.FlowField?.GetAmount(navPos) ?? 0;
        var enemy = faction.enemy.FlowField?.GetAmount(navPos) ?? 0;
        return own + enemy > 0 ? own / (own + enemy) : 0;
    }

    /// <summary>It can walk straight there.</summary>
    public bool CanReach(Agent? other) => other.Alive() is { aliveAndGrounded.isActive: true } present && navPos.TriCast(present.navPos);

    /// <summary>The T on the agent's own object; a new one, ready for use, if there is none yet.</summary>
    public T GetOrAddComponent<T>() where T : AgentComponent, new()
    {
        if (Get<T>() is { } existing) return existing;
        var added = Object.Add<T>();
        ((IAgentSetup)added).Setup(this);
        return added;
    }

    // What others and its components do with it

    /// <summary>An enemy says how much he means to do to it.</summary>
    public void ReportThreat(float first, float second)
    {
        threat = Math.Max(threat, first);
        secondaryThreat = Math.Max(secondaryThreat, second);
    }

    /// <summary>Nothing was shown since the last frame, and what was shown before is over.</summary>
    public bool AnimationFinished => !animationStarted && animator.IsFinished;

    public void PlayAnimation(int state)
    {
        animationStarted = true;
        animator.Play(state);
    }

    public void PlayAnimation(string state) => PlayAnimation(Animator.Id(state));

    /// <param name="at">How much of it is over already, 0 to 1.</param>
    public void PlayAnimation(int state, float at)
    {
        animationStarted = true;
        animator.Play(state, at);
    }

    /// <param name="done">Called at its end, unless something else is played before.</param>
    public void PlayAnimation(int state, Action done)
    {
        animationStarted = true;
        animator.Play(state, 0, done);
    }

    public void SetMoveAnimate(bool value) => moveAnimate.SetActive(value);

    /// <summary>For states that show something else while they are active.</summary>
    public void SuspendMoveAnimate(bool value) => moveAnimate.SetActive(!value);

    public void SetColliderEnabled(bool value)
    {
        if (collider is { } body) body.Enabled = value;
    }

    public void SetColliderDisabled(bool value) => SetColliderEnabled(!value);

    public void SetUntargetable(bool value) => untargetable = value;

    public void LookAt(Vector3 point, float speed, float threshold) => look = new(point - worldPosition, speed, threshold);

    public void SetLook(Vector3 direction, float speed, float threshold) => look = new(direction, speed, threshold);

    /// <summary>Turns at once.</summary>
    public void FaceDirection(Vector3 direction)
    {
        var flat = direction.Flatten();
        if (flat.LengthSquared() >= 1e-5f) Transform.Rotation = Maths.LookRotation(flat);
    }

    /// <param name="factor">1 is as large as a usual soldier.</param>
    public void SetScale(float factor)
    {
        Transform.LocalScale = new(baseScale * factor);
        foreach (var sprite in AllBelow<BatchedSprite>(inactive: true)) sprite.RefreshScale();
    }

    /// <summary>Soldiers of a seasoned squad are larger, and may look different.</summary>
    public void SetLevel(int level)
    {
        if (squad is EnglishSquad) SetScale(1 + growth * Math.Min((squad.level - 1) / 3, 3));
        foreach (var part in AllBelow<ILevelComponent>(inactive: true)) part.OnSetLevel(this, level);
    }

    public void UpdateVisuals()
    {
        foreach (var part in AllBelow<IUpdateVisuals>(inactive: true)) part.UpdateVisuals();
    }

    public void HealToFull() => health = maxHealth;

    /// <summary>It is hurt as badly as before.</summary>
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

    void IClickReceiver.OnPassedClick(Component sender, PointerEvent click, RayHit hit) => squad.Alive()?.clickReceiver?.OnPassedClick(sender, click, hit);

    // Called by clips

    public void StartThrow() => CallOnce(ref startThrowCallback);

    public void Throw() => CallOnce(ref throwCallback);

    static void CallOnce(ref Action? callback)
    {
        var once = callback;
        callback = null;
        once?.Invoke();
    }
}
