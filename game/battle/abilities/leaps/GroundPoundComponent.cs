namespace Varnhold.Skerrywar;

/// <summary>Crouches, leaps, and strikes the ground where he lands. No hit does anything to him meanwhile.</summary>
public sealed class GroundPoundComponent : AgentComponent, IAttackResponder
{
    /// <summary>What one level is worth.</summary>
    public record struct Settings(ExplosionDef explosionDefinition)
    {
        public AudioEventReference? launchAudio, landAudio;
        public IProjectileSolver jumpSolver = null!;
    }

    static readonly int jumpAnim = Animator.Id("Ground_Pound_Jump"), attackAnim = Animator.Id("Ground_Pound_Attack");

    /// <summary>He is in the air no longer, or it came to nothing. Once for each start.</summary>
    public event Action? finished;

    Settings settings;
    NavPos landingPoint;
    Vector3 jumpDirection;
    JumpTrail trail;

    /// <summary>Nobody has been told yet how it ended.</summary>
    bool isUnderWay;

    bool hasLeapt;
    JumpComponent jump = null!;
    AgentState prepareState = null!, attackState = null!;
    SceneObject? hammer;

    public AgentState groundPoundState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        groundPoundState = new("GroundPound", agent.exclusives, exclusive: true);
        prepareState = new("Prepare", groundPoundState, exclusive: true);
        attackState = new("Attack", groundPoundState, exclusive: true);
        groundPoundState.AddUpdate(FaceTarget);
        groundPoundState.onActiveChanged += agent.SuspendMoveAnimate;
        prepareState.onExit += () => { if (!hasLeapt) End(); };
        attackState.AddUpdate(() => { if (agent.AnimationFinished) agent.brain.brainState.Activate(); });
        attackState.onExit += () => hammer?.Active = false;
        hammer = agent.Object.Child("Figure/Picture/Hammer");
        jump = agent.GetOrAddComponent<JumpComponent>();
        jump.jumpState.AddUpdate(() => trail.Follow(agent));
        if (!agent.attackResponders.Contains(this)) agent.attackResponders.Add(this);
    }

    public void StartPound(Settings settings, NavPos landing)
    {
        (this.settings, landingPoint, isUnderWay, hasLeapt) = (settings, landing, true, false);
        jumpDirection = (landing.worldPosition - agent.worldPosition).Normalised();
        prepareState.Activate();
        hammer?.Active = true;
        agent.PlayAnimation(jumpAnim);
    }

    /// <summary>For the clip: his feet leave the ground.</summary>
    public void GroundPoundJump()
    {
        if (!prepareState.isActive) return;
        hasLeapt = true;
        jump.Jump(landingPoint, settings.jumpSolver);
        jump.Landed += OnLanded;
        jump.jumpState.onExit += OnJumpEnded;
        trail.Begin(agent);
        IslandGameplayManager.PlayCombatEvent(settings.launchAudio ?? AudioEventReference.none, agent);
    }

    void FaceTarget() => agent.SetLook(jumpDirection, speed: 720, threshold: 0);

    /// <summary>Also when he was killed in the air.</summary>
    void OnJumpEnded()
    {
        jump.jumpState.onExit -= OnJumpEnded;
        trail.End();
        End();
    }

    void End()
    {
        if (!hasLeapt) hammer?.Active = false;
        if (!isUnderWay) return;
        isUnderWay = false;
        finished?.Invoke();
    }

    void OnLanded()
    {
        jump.Landed -= OnLanded;
        attackState.Activate();
        agent.PlayAnimation(attackAnim);
        agent.animator.Advance(0);
        IslandGameplayManager.PlayCombatEvent(settings.landAudio ?? AudioEventReference.none, agent);
        var up = landingPoint.transform!.TransformDirection(landingPoint.normal);
        AreaBlast.ExplodeAtPoint(landingPoint.worldPosition, up, Transform.Forward, settings.explosionDefinition, Object, agent);
    }

    public void ModifyAttack(ref Attack attack) => attack.ignored |= groundPoundState.isActive;
}
