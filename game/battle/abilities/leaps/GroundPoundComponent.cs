namespace Varnhold.Skerrywar;

/// <summary>Lets a hero crouch, leap, and strike the ground where he lands. He can't be hit meanwhile.</summary>
public sealed class GroundPoundComponent : AgentComponent, IAttackResponder
{
    /// <summary>Strength of the blow at one level.</summary>
    public record struct Settings(ExplosionDef explosionDefinition)
    {
        public AudioEventReference? launchAudio, landAudio;
        public IProjectileSolver jumpSolver = null!;
    }

    static readonly int jumpAnim = Animator.Id("Ground_Pound_Jump"), attackAnim = Animator.Id("Ground_Pound_Attack");

    /// <summary>Heard once for each start, when the hero has landed or the leap came to nothing.</summary>
    public event Action? finished;

    Settings settings;
    NavPos landingPoint;
    Vector3 jumpDirection;
    JumpTrail trail;

    /// <summary>Whether the end of the leap has still to be told.</summary>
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

    /// <summary>Called by the clip when the hero's feet leave the ground.</summary>
    public void GroundPoundJump()
    {
        if (!prepareState.isActive) return;
        hasLeapt = true;
        jump.Jump(landingPoint, settings.jumpSolver);
        jump.Landed += OnLanded;
        jump.jumpState.onExit += OnJumpEnded;
        trail.Begin(agent);
        FightSounds.PlayCombatEvent(settings.launchAudio ?? AudioEventReference.none, agent);
    }

    void FaceTarget() => agent.SetLook(jumpDirection, speed: 720, threshold: 0);

    /// <summary>Ends the leap, also when the hero was killed in the air.</summary>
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
        FightSounds.PlayCombatEvent(settings.landAudio ?? AudioEventReference.none, agent);
        var up = landingPoint.transform!.TransformDirection(landingPoint.normal);
        AreaBlast.ExplodeAtPoint(landingPoint.worldPosition, up, Transform.Forward, settings.explosionDefinition, Object, agent);
    }

    public void ModifyAttack(ref Attack attack) => attack.ignored |= groundPoundState.isActive;
}
