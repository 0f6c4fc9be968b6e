namespace Varnhold.Skerrywar;

/// <summary>Lets a raider throw an axe at an enemy in sight before he closes in with his blade. His neighbours throw with him.</summary>
public sealed class AxeThrowing : AgentComponent, IThreat, IBrainAction
{
    /// <summary>Seconds that a raider takes at least to get into position, and after which he gives up.</summary>
    const float shortestApproach = 1, longestApproach = 2;

    /// <summary>Seconds between two throws, and between two approaches.</summary>
    const float throwPause = 1, approachPause = 2;

    /// <summary>A raider doesn't throw at enemies nearer than this.</summary>
    const float tooNear = 0.4f;

    /// <summary>A raider aboard gets ready so many seconds before his ship lands. Further out at sea he keeps his axe.</summary>
    const float beforeLanding = 1.6f;

    /// <summary>How far off a throw may go, as a share of its speed.</summary>
    const float scatter = 0.01f;

    static readonly int throwAnim = Animator.Id("Throw");

    public float throwRange = 2;

    /// <summary>Number of axes that the raider can still throw.</summary>
    public int ammo = 1;

    /// <summary>Heard when the raider swings his arm back.</summary>
    public AudioEventReference prepareSound = AudioEventReference.none;

    public ThrowingAxe throwingAxePrefab = null!;
    public TrajectoryUtility trajectoryUtility = null!;
    public AttackSettings attackSettings;

    Swordsman swordsman = null!;
    LineOfSight lineOfSight = null!;
    LineOfSight.Sight targetSight;
    Vector3 throwVelocity;
    float flightTime;

    public AgentState searchingState { get; private set; } = null!;
    public AgentState preparingState { get; private set; } = null!;
    public AgentState throwingState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        swordsman = Get<Swordsman>()!;
        lineOfSight = Get<LineOfSight>()!;
        searchingState = new("SearchingForAxeTarget", agent.aliveAndGrounded, active: true);
        lineOfSight.Setup(trajectoryUtility, searchingState, this);
        preparingState = new("PreparingAxeThrow", agent.exclusives, exclusive: true);
        preparingState.AddUpdate(PrepareStep);
        throwingState = new("AxeThrowing", agent.exclusives, exclusive: true);
        throwingState.onEnter += OnThrowingEnter;
        throwingState.AddUpdate(ThrowStep);
        throwingState.onExit += () => agent.SetMoveAnimate(true);
        agent.aliveAndGrounded.onEnter += SearchAgain;
        swordsman.chargeState.onEnter += TryThrow;
        swordsman.huntingState.onEnter += TryThrow;
    }

    void SearchAgain() => searchingState.Activate();

    /// <summary>Chooses one of the best third of all targets, so that not all raiders throw at the same one.</summary>
    LineOfSight.Sight PickSight() =>
        lineOfSight.sights is { Count: > 0 } sights ? sights[Chance.Main.Int(Math.Max(1, sights.Count / 3))] : default;

    /// <summary>Lets the raider get into position for a throw.</summary>
    public bool MaybeAct(Brain brain)
    {
        if (ammo < 1 || Get<Pirate>()?.longship.Alive()?.TimeToLanding > beforeLanding) return false;
        targetSight = PickSight();
        if (targetSight.agent.Alive() is not { } target || preparingState.timeInactive < approachPause) return false;
        if (Vector3.DistanceSquared(target.GetPositionCentre(), agent.GetPositionCentre()) > throwRange * throwRange) return false;
        return preparingState.Activate();
    }

    void PrepareStep()
    {
        targetSight = lineOfSight.Refresh(targetSight.agent);
        if (targetSight.agent is null) targetSight = lineOfSight.Best;
        agent.heading += targetSight.agent is null ? agent.flowDirection : KeepDistance();
        Face(agent.flowDirection);
        if (agent.flowDistance < throwRange / 2 || preparingState.timeActive > longestApproach) preparingState.Deactivate();
        else if (preparingState.timeActive > shortestApproach) TryThrow();
    }

    Vector3 KeepDistance() => agent.flowDirection * (agent.flowDistance - throwRange);

    void Face(Vector3 direction) => agent.SetLook(direction, speed: 720, threshold: 20);

    /// <summary>Throws, if the raider has an axe, a target and a free hand.</summary>
    public void TryThrow()
    {
        if (ammo < 1) return;
        if (!targetSight.agent.IsAlive()) targetSight = PickSight();
        if (targetSight.agent.Alive() is not { } target || !agent.moveAnimate.isActive || throwingState.timeInactive < throwPause) return;
        var way = target.GetPositionCentre() - agent.GetPositionCentre();
        if (way.LengthSquared() < tooNear * tooNear || !Aim(way)) return;
        if (--ammo == 0) PutAwayTheRest();
        throwingState.Activate();
        FightSounds.PlayCombatEvent(prepareSound, this);
    }

    /// <returns>False if no throw hits there.</returns>
    bool Aim(Vector3 way)
    {
        var shot = trajectoryUtility.Sample(way, Transform.Forward);
        if (!shot.valid) return false;
        (throwVelocity, flightTime) = (shot.startVelocity, shot.impactTime);
        return true;
    }

    /// <summary>Ends all throwing. From now on the raider only has his blade.</summary>
    void PutAwayTheRest()
    {
        searchingState.Deactivate();
        agent.aliveAndGrounded.onEnter -= SearchAgain;
        swordsman.chargeState.onEnter -= TryThrow;
        swordsman.huntingState.onEnter -= TryThrow;
        swordsman.RemoveAction(this);
    }

    void OnThrowingEnter()
    {
        agent.PlayAnimation(throwAnim);
        agent.SetMoveAnimate(false);
        agent.throwCallback = ReleaseAxe;
    }

    void ThrowStep()
    {
        if (targetSight.agent.Alive() is { } target)
        {
            var way = target.GetPositionCentre() - agent.GetPositionCentre();
            if (Aim(way)) Aim(way + target.body.velocity * flightTime);    // aims at where the target will be when the axe arrives
        }
        if (throwingState.timeActive > 0.1f) ThrowTogether();
        agent.heading += agent.CanReach(agent.FlowTarget) ? KeepDistance() : agent.flowDirection;
        Face(throwVelocity);
        if (agent.AnimationFinished) throwingState.Deactivate();
    }

    void ThrowTogether()
    {
        foreach (var neighbour in swordsman.Neighbours) neighbour.Alive()?.Get<AxeThrowing>()?.TryThrow();
    }

    void ReleaseAxe()
    {
        if (throwingAxePrefab.GetInstance<ThrowingAxe>() is not { } axe) return;
        axe.Transform.Position = agent.GetCentre();
        var velocity = throwVelocity + Chance.Main.InUnitSphere() * (throwVelocity.Length() * scatter);
        axe.Shoot(agent, velocity, trajectoryUtility.projectileSettings, attackSettings, targetSight.mask0, targetSight.mask1);
        FightSounds.PlayCombatEvent(axe.throwSound, agent);
        targetSight = default;
    }

    public Vector3 GetPos(Agent threatened) => agent.worldPosition;

    public Vector3 GetThreatDir(Agent threatened) => (agent.worldPosition - threatened.worldPosition).Normalised();

    public float GetThreatDistance(Agent threatened) => Vector3.DistanceSquared(agent.worldPosition, threatened.worldPosition);

    /// <summary>Whether the raider sees the agent, or has just thrown at him.</summary>
    public bool GetTreatValid(Agent threatened) => lineOfSight.Sees(threatened) || throwingState.timeInactive < throwPause;
}
