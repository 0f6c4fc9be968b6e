namespace Varnhold.Skerrywar;

/// <summary>Lets a soldier run to the edge of a cliff, leap, and strike the ground where he lands. He can't be hit meanwhile.</summary>
public sealed class PlungeAttackComponent : AgentComponent, IAttackResponder
{
    const float turnSpeed = 720, turnThreshold = 5;

    /// <summary>Degrees a second by which the soldier can turn in the air towards an enemy.</summary>
    const float airTurn = 225;

    static readonly int jumpAnim = Animator.Id("Plunge_Jump"), attackAnim = Animator.Id("Plunge_Attack");
    static readonly AudioEventReference usualLandSound = "Sfx/English/Land";

    /// <summary>How far before the soldier his blow lands.</summary>
    public float attackForwardPosition = 0.2f;

    /// <summary>Seconds before the landing in which the soldier chooses an enemy.</summary>
    public float attackTargetingTime = 0.2f;

    /// <summary>Heard when the soldier has landed.</summary>
    public event Action? finished;

    NavPos landingNavPos;
    Vector3 attackDir;
    ExplosionDef? blastDef;
    AudioEventReference jumpSound = AudioEventReference.none;
    IProjectileSolver jumpSolver = null!;
    float startDelay;
    Agent? attackTarget;
    SkillLeap leap = null!;
    Swordsman? swordsman;

    public AgentState plungeState { get; private set; } = null!;
    public AgentState runState { get; private set; } = null!;
    public AgentState prepareState { get; private set; } = null!;
    public AgentState attackState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        plungeState = new("Plunge", agent.exclusives, exclusive: true);
        runState = new("Run", plungeState, exclusive: true);
        prepareState = new("Prepare", plungeState, exclusive: true);
        attackState = new("Attack", plungeState, exclusive: true);
        runState.AddUpdate(RunStep);
        prepareState.onActiveChanged += agent.SuspendMoveAnimate;
        attackState.onActiveChanged += agent.SuspendMoveAnimate;
        attackState.AddUpdate(AttackStep);
        leap = new(agent, OnLanded, AirStep);
        swordsman = Get<Swordsman>();
    }

    /// <param name="slot">The soldier's place in the squad. He strikes there if he finds no enemy.</param>
    /// <param name="delay">Seconds that the soldier runs before he leaps.</param>
    public void StartPlunge(NavPos landing, Vector3 slot, IProjectileSolver solver, ExplosionDef blast, AudioEventReference sound,
        float delay)
    {
        if (!agent.aliveAndGrounded.isActive) return;
        (landingNavPos, jumpSolver, blastDef, jumpSound, startDelay, attackTarget) = (landing, solver, blast, sound, delay, null);
        attackDir = slot.Flatten().Normalised();
        if (attackDir.LengthSquared() < 0.01f) attackDir = agent.SurfaceForward;
        runState.Activate();
    }

    /// <summary>Lets the soldier run to the edge, slower the nearer he gets.</summary>
    void RunStep()
    {
        var way = landingNavPos.worldPosition - agent.worldPosition;
        if (runState.timeActive > startDelay)
        {
            prepareState.Activate();
            agent.PlayAnimation(jumpAnim);
            agent.FaceDirection(way);
            return;
        }
        agent.heading = way * (1 - Math.Clamp(Vector3.Dot(-agent.navPos.edgeVector, way), 0, 1));
        agent.SetLook(way, turnSpeed, turnThreshold);
    }

    /// <summary>Called by the clip when the soldier's feet leave the ground.</summary>
    public void PlungeJump()
    {
        if (prepareState.isActive) leap.Begin(landingNavPos, jumpSolver, jumpSound);
    }

    void AirStep()
    {
        if (leap.remainingTime >= attackTargetingTime) return;
        PickAttackTarget();
        if (attackTarget.Alive() is { } target) attackDir = (target.Transform.Position - Transform.Position).Flatten().Normalised();
        agent.SetLook(attackDir, airTurn / attackTargetingTime, turnThreshold);
    }

    /// <summary>Chooses the enemy who stands nearest to where the blow would land.</summary>
    void PickAttackTarget()
    {
        if (blastDef is null) return;
        var (place, best) = (landingNavPos.worldPosition, 0f);
        foreach (var enemy in AgentQueries.AgentsInRadius(place, blastDef.damageRadius, agent.faction.enemy))
        {
            var ahead = Vector3.Dot(attackDir, (enemy.GetCentre() - place).Flatten().Normalised());
            if (ahead > best) (attackTarget, best) = (enemy, ahead);
        }
    }

    void OnLanded()
    {
        attackState.Activate();
        agent.PlayAnimation(attackAnim);
        agent.animator.Advance(0);
        DustParticles.Emit(Transform.Position, Vector3.UnitY);
        DustParticles.Emit(Transform.Position);
        var voice = agent == GetEnglishSquad()?.HeroAgent ? GetEnglishSquad()!.hero?.voice : null;
        FightSounds.PlayCombatEvent(voice?.plungeLandSound ?? usualLandSound, agent);
        AreaBlast.ExplodeAtPoint(Transform.Position + Transform.Forward * attackForwardPosition,
            landingNavPos.transform!.TransformDirection(landingNavPos.normal), Transform.Forward, blastDef, Object, agent);
        finished?.Invoke();
    }

    void AttackStep()
    {
        if (agent.AnimationFinished && swordsman?.TryChargeWhenClose() != true) agent.brain.brainState.Activate();
    }

    public void ModifyAttack(ref Attack attack) => attack.ignored |= plungeState.isActive;
}
