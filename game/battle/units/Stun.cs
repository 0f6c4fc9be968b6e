namespace Varnhold.Skerrywar;

/// <summary>
/// Lets heavy blows knock a soldier down: he falls, sits for a while under a ring of stars, and gets up again. Lighter blows make him
/// slide.
/// </summary>
public sealed class Stun : AgentComponent, Agent.IPostAttack
{
    enum Phase { Falling, Landing, Sitting, Rising }

    /// <summary>How much of the stun that blows have built up passes in a second.</summary>
    const float recovery = 0.25f;

    /// <summary>A stunned soldier who is thrown faster than this goes on falling.</summary>
    const float fallingSpeed = 2;

    /// <summary>A soldier who slides slower than this stands again.</summary>
    const float slidingSpeed = 0.2f;

    /// <summary>Height of the stars, in sizes of the soldier, who sits.</summary>
    const float overHead = 0.34f;

    static readonly int fallAnim = Animator.Id("Fall"), sitAnim = Animator.Id("Sit"), riseAnim = Animator.Id("Rise");
    static readonly AudioEventReference getUpSound = "Sfx/GetUp", hitGroundSound = "Sfx/HitGround";

    public bool canFall = true, canSlide = true;

    /// <summary>Factor on the stun of every blow at this soldier.</summary>
    public float stunMultiplier = 1;

    /// <summary>Asked last before the soldier is knocked down.</summary>
    public Func<bool> canBeStunned = static () => true;

    float stunBuildUp, stunTime;
    SelfPoolingPrefab? stunEffect;
    Phase phase;

    public AgentState stunState { get; private set; } = null!;
    public AgentState slideState { get; private set; } = null!;

    /// <summary>Whether enemies are not led to the soldier while he is down.</summary>
    public bool disableTriflowWhenDown { get; private set; }

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        agent.aliveAndGrounded.AddUpdate(() => stunBuildUp = Maths.MoveTowards(stunBuildUp, 0, recovery * Time.Delta));
        stunState = new("Stun", agent.exclusives, exclusive: true);
        slideState = new("Slide", agent.body.slideState, exclusive: true);
        stunState.debugInfo.Add(() => stunTime.ToString("F2"));
        stunState.onEnter += OnStunEnter;
        stunState.AddUpdate(StunUpdate);
        stunState.onActiveChanged += OnStunActiveChanged;
        stunState.onExit += OnStunExit;
        slideState.debugInfo.Add(() => stunBuildUp.ToString("F3"));
        slideState.AddUpdate(SlideUpdate);
    }

    public void PostAttack(in Attack attack, float knockback, ref bool goOn)
    {
        if (!agent.aliveAndGrounded.isActive) return;
        stunBuildUp += attack.stun * stunMultiplier / agent.Mass;
        if (canFall && stunBuildUp > Chance.Main.Float(1, 3) && !stunState.isActive && canBeStunned())
        {
            stunState.Activate();
            stunTime = Math.Max(MathF.Sqrt(stunBuildUp), 3) * Chance.Main.Float(0.65f, 0.85f);
            if (attack.attacker is { } attacker) ExtendStun(attacker.bonusStunTime);
            goOn = false;
        }
        else if (canSlide && stunBuildUp > Chance.Main.Float(0.7f, 1.2f)) slideState.Activate();
    }

    /// <param name="ended">Called whenever the soldier gets up, from now on.</param>
    public void StunFor(float seconds, Action? ended = null)
    {
        stunTime = seconds;
        if (ended is not null) stunState.onExit += ended;
        stunState.Activate();
    }

    /// <summary>Adds to the stun of a soldier who is stunned already.</summary>
    public void ExtendStun(float seconds)
    {
        if (stunState.isActive) stunTime += seconds;
    }

    public void SetDisableTriflowWhenDown(bool value)
    {
        disableTriflowWhenDown = value;
        if (stunState is { isActive: true }) agent.brain.triFlowState.SetActive(!value);
    }

    void OnStunEnter()
    {
        ShowStars(true);
        phase = Phase.Falling;
        agent.PlayAnimation(fallAnim, 0);
        if (disableTriflowWhenDown) agent.brain.triFlowState.Deactivate();
    }

    void OnStunActiveChanged(bool isStunned)
    {
        agent.SuspendMoveAnimate(isStunned);
        agent.body.slideState.SetActive(isStunned);
    }

    void OnStunExit()
    {
        stunBuildUp = 0;
        ShowStars(false);
        agent.brain.triFlowState.Activate();
    }

    void StunUpdate()
    {
        agent.enemyYield = 0.1f;
        if (!GoOn()) stunState.Deactivate();
    }

    void SlideUpdate()
    {
        if (agent.knockback.LengthSquared() < slidingSpeed * slidingSpeed) agent.body.slideState.Deactivate();
    }

    /// <summary>Moves the soldier on from falling to sitting, and to his feet again.</summary>
    bool GoOn()
    {
        switch (phase)
        {
            case Phase.Falling:
                if (agent.knockback.LengthSquared() > fallingSpeed * fallingSpeed)
                {
                    agent.PlayAnimation(fallAnim, 0);
                    return true;
                }
                FightSounds.PlayCombatEvent(hitGroundSound, agent);
                DustParticles.Emit(agent.worldPosition);
                phase = Phase.Landing;
                return true;
            case Phase.Landing:
                if (!agent.AnimationFinished) return true;
                agent.PlayAnimation(sitAnim);
                phase = Phase.Sitting;
                return true;
            case Phase.Sitting:
                stunTime -= Time.Delta;
                if (stunTime > 0) return true;
                FightSounds.PlayCombatEvent(getUpSound, agent);
                agent.PlayAnimation(riseAnim);
                ShowStars(false);
                phase = Phase.Rising;
                return true;
            default:
                return !agent.AnimationFinished;
        }
    }

    /// <summary>Shows or hides the stars, which soldiers pass on to each other.</summary>
    void ShowStars(bool value)
    {
        stunEffect.Alive()?.ReturnToPool();
        stunEffect = value ? PrefabManager.Instance.buff_xuanyun.Alive()?.GetInstance() : null;
        if (stunEffect?.Transform is not { } stars) return;
        stars.Object.SetParent(agent.Object);
        (stars.LocalPosition, stars.LocalRotation, stars.LocalScale) = (new(0, overHead, 0), Quaternion.Identity, Vector3.One);
    }
}
