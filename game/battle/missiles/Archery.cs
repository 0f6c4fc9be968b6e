namespace Varnhold.Skerrywar;

/// <summary>
/// The brain of an archer: he aims where the target will be, holds, and looses together with his neighbours. Between two shots he walks.
/// </summary>
public sealed class Archery : Brain, IThreat
{
    const int bowLayer = 1;

    /// <summary>An enemy nearer than this leaves no room for a bow.</summary>
    const float tooNear = 0.3f;

    /// <summary>Raiders with bows walk backwards before enemies nearer than this. From a ship, they go ashore nevertheless.</summary>
    const float fleeDistance = 1.2f;

    /// <summary>
    /// A raider whose arrows wound nobody goes on to the houses once enemies have held him up for so many seconds: they may stand too high
    /// up, or behind shields. Each second in which he sees nobody to shoot at counts as several.
    /// </summary>
    const float patience = 15, boredom = 3;

    /// <summary>
    /// An archer further than this from his post is on the march, and shoots only while he stands beside the standard or before it.
    /// </summary>
    const float marchDistance = 0.5f, calmDistance = 1;

    /// <summary>Archers who stand closer together than this loose at the same time.</summary>
    const float neighbourhood = 1;

    const float aimSpeed = 8, weightSpeed = 5;

    static readonly int aimAnim = Animator.Id("Aim"), shootAnim = Animator.Id("Shoot_Shoot");

    // Set by the template

    public Shootable arrowTemplate = null!;

    /// <summary>Turns with the aim. Arrows start here.</summary>
    public Transform bowAimer = null!;

    /// <summary>Holds the picture of the arrow on the bow, if that is seen.</summary>
    public Transform? arrowAnim;

    public bool spawnArrowOnAim;
    public TrajectoryUtility trajectoryCalculator = null!;

    /// <summary>How the archer shoots at each level. The first entry is for <see cref="firstLevel"/>.</summary>
    public ArcherySettings[] settingsByLevel = [];

    public int firstLevel = 1;

    /// <summary>How much the bow follows the aim, 0 to 1. Clips may write it.</summary>
    public float aimWeight;

    public AudioEventReference drawSound = "Sfx/English/Archer/Draw", looseSound = "Sfx/English/Archer/LetLoose";

    Shootable? heldArrow;
    double nextReadyTime, holdUntil;

    /// <summary>For how many seconds enemies have held the raider up since he last wounded one.</summary>
    float heldUp;

    LineOfSight.Sight currentSight;
    LineOfSight lineOfSight = null!;
    Pirate? pirate;

    /// <summary>The direction of the bow, which follows the aim softly.</summary>
    [NotCloned] public Vector3 aimDirection;

    /// <summary>The start velocity of a shot that hits the target.</summary>
    public Vector3 aimVelocity { get; private set; }

    public ArcherSquadCoordinator Coordinator { get; private set; } = null!;

    public AgentState readyState { get; private set; } = null!;
    public AgentState aimingState { get; private set; } = null!;
    public AgentState shootingState { get; private set; } = null!;

    public Vector3 BowPosition => bowAimer.Position;

    public ArcherySettings CurrentSettings => settingsByLevel.AtLevel(agent.squad.level, firstLevel);

    protected override void Setup()
    {
        base.Setup();
        lineOfSight = Get<LineOfSight>()!;
        lineOfSight.Setup(trajectoryCalculator, agent.aliveAndGrounded, this);
        Coordinator = agent.squad.GetCoordinator<ArcherSquadCoordinator>();

        aimingState = new("Aiming", brainState, exclusive: true);
        shootingState = new("Shooting", aimingState, exclusive: true);
        readyState = new("Ready", brainState, active: true, exclusive: true);
        var weightState = new AgentState("updateShootWeight", agent.rootState, active: true);
        brainState.onVacant += () => readyState.Activate();
        aimingState.onVacant += () => aimingState.Deactivate();
        actingState.onExit += () => readyState.Activate();
        readyState.AddUpdate(ReadyUpdate);
        aimingState.onEnter += OnAimingEnter;
        aimingState.AddUpdate(AimingUpdate);
        aimingState.onExit += OnAimingExit;
        shootingState.onEnter += () => holdUntil = Time.Now + CurrentSettings.holdTime;
        shootingState.AddUpdate(ShootingUpdate);
        agent.aliveAndGrounded.AddUpdate(UpdateBowAimer);
        weightState.AddUpdate(UpdateShootWeight);
        agent.DamageDealt += (_, _, attack) => { if (attack.damage > 0) heldUp = 0; };
        pirate = Get<Pirate>();
    }

    // Between two shots

    void ReadyUpdate()
    {
        if (agent.ticks.Tick16() && TryStartShooting() || agent.ticks.Tick8() && TryActions()) return;
        var target = lineOfSight.Best.agent;
        if (agent.IsEnglish && target is not null)
        {
            currentOrder.ApplyWalk();
            agent.LookAt(target.worldPosition, speed: 720, threshold: 20);
        }
        else if (agent.IsViking && heldUp < patience && agent.navPos.hasIsland && agent.flowDistance < fleeDistance) StepBack();
        else if (agent.IsViking && heldUp < patience && target is not null && pirate is not { longship.landed: true })
        {
            agent.enemyYield = 0.6f;    // he stands and waits for the next shot
            if (agent.navPos.hasIsland) heldUp += Time.Delta;
        }
        else currentOrder.ApplyOrder();
    }

    void StepBack()
    {
        agent.heading = -agent.flowDirection;
        if (agent.faction.FlowField is { } ownPeople) agent.heading += ownPeople.GetDirection(agent.navPos) * 0.5f;
        agent.enemyYield = 0.2f;
        heldUp += lineOfSight.Best.agent is null ? boredom * Time.Delta : Time.Delta;
        agent.SetLook(agent.flowDirection, speed: 720, threshold: 20);
    }

    bool TryStartShooting()
    {
        if (nextReadyTime > Time.Now || agent.flowDistance < tooNear || IsBehindOnTheMarch()) return false;
        currentSight = lineOfSight.Best;
        return currentSight.agent is not null && shootingState.Activate();
    }

    bool IsBehindOnTheMarch() => agent.flowDistance > calmDistance && agent.orderDistance > marchDistance
        && agent.squad is EnglishSquad { HeroAgent: { } hero } && agent.orderDistance > hero.orderDistance;

    // One shot

    void OnAimingEnter()
    {
        aimDirection = bowAimer.Forward;
        agent.animator.Set(aimAnim, true);
        if (spawnArrowOnAim && arrowTemplate.GetInstance<Shootable>() is { } arrow)
        {
            heldArrow = arrow;
            arrow.Object.SetParent((arrowAnim ?? bowAimer).Object);
            (arrow.Transform.LocalPosition, arrow.Transform.LocalRotation, arrow.Transform.LocalScale) =
                (Vector3.Zero, Quaternion.Identity, Vector3.One);
        }
        if (Coordinator.TryHearDraw()) FightSounds.PlayCombatEvent(drawSound, agent);
    }

    void AimingUpdate()
    {
        agent.enemyYield = 0.3f;
        aimDirection = Maths.Lerp(aimDirection, aimVelocity, Time.Delta * aimSpeed);
        agent.SetLook(aimVelocity, speed: 720, threshold: 0);
    }

    void OnAimingExit()
    {
        agent.animator.Set(aimAnim, false);
        ReleaseHeldArrow();
    }

    void ReleaseHeldArrow()
    {
        heldArrow.Alive()?.ReturnToPool();
        heldArrow = null;
    }

    void ShootingUpdate()
    {
        var sight = lineOfSight.Refresh(currentSight.agent);
        if (sight.agent is null) sight = lineOfSight.Best;
        // The last arrow flies all the same, and has to stop at what lies in its way
        currentSight = sight.agent is not null ? sight : currentSight with { agent = null };
        if (currentSight.agent is { } target) SolveAim(trajectoryCalculator, target.GetCentre(), target.navPos.velocity);
        else shootingState.Deactivate();

        WaitForNeighbours();
        if (Time.Now <= holdUntil) return;
        var astray = Chance.Main.InUnitSphere() * (aimDirection.Length() * Coordinator.AdjustSpread(CurrentSettings.spread));
        Shoot(aimDirection + astray, trajectoryCalculator.projectileSettings);
        shootingState.Deactivate();
    }

    void WaitForNeighbours()
    {
        foreach (var archer in Coordinator.TrackedArchers)
        {
            if (archer.aimingState is not { isActive: true } || Vector3.Dot(archer.aimDirection, aimDirection) <= 0) continue;
            if (Vector3.DistanceSquared(archer.agent.worldPosition, agent.worldPosition) >= neighbourhood * neighbourhood) continue;
            holdUntil += Math.Clamp(archer.holdUntil - holdUntil, -Time.Delta, Time.Delta);
        }
    }

    /// <summary>Aims at a point.</summary>
    /// <param name="platformVelocity">Velocity of the ship on which the target stands.</param>
    /// <returns>False if the point can't be hit; then the aim stays.</returns>
    public bool SolveAim(TrajectoryUtility utility, Vector3 target, Vector3 platformVelocity)
    {
        var way = target - BowPosition;
        var shot = utility.Sample(way, Transform.Forward);
        if (!platformVelocity.Equals(Vector3.Zero)) shot = utility.Sample(way + platformVelocity * shot.impactTime, Transform.Forward);
        if (shot.valid) aimVelocity = shot.startVelocity;
        return shot.valid;
    }

    /// <param name="obstacles">The layers that stop the arrow, if they are not those for the target in sight.</param>
    /// <returns>The arrow that was shot; none if all are in the air.</returns>
    public Shootable? Shoot(Vector3 velocity, ProjectileSettings settings, int? obstacles = null)
    {
        agent.animator.Play(shootAnim, 0);
        FightSounds.PlayCombatEvent(looseSound, agent);
        if (!heldArrow.IsAlive())
        {
            heldArrow = arrowTemplate.GetInstance<Shootable>();
            heldArrow?.Transform.Position = BowPosition;
            heldArrow?.Transform.LocalScale = Vector3.One;
        }
        var current = CurrentSettings;
        nextReadyTime = Time.Now + current.cooldown * Chance.Main.Float(0.8f, 1.2f) - current.holdTime;
        agent.CountAttack();
        var arrow = heldArrow;
        heldArrow = null;
        arrow?.Shoot(agent, velocity, settings, current.attackSettings, obstacles ?? currentSight.mask0, obstacles ?? currentSight.mask1);
        return arrow;
    }

    // What the player sees of it

    void UpdateBowAimer()
    {
        if (aimWeight == 0) bowAimer.LocalRotation = Quaternion.Identity;
        else if (!aimDirection.Equals(Vector3.Zero))
            bowAimer.Rotation = Quaternion.Lerp(bowAimer.Parent!.Rotation, Maths.LookRotation(aimDirection), aimWeight);
    }

    void UpdateShootWeight()
    {
        var goal = aimingState.isActive ? 1 : lineOfSight.sights.Count > 0 ? 0.4f : 0;
        agent.animator.SetWeight(bowLayer, Maths.Lerp(agent.animator.GetWeight(bowLayer), goal, Time.Delta * weightSpeed));
    }

    // What threatened enemies ask

    public Vector3 GetPos(Agent threatened) => agent.worldPosition;

    /// <summary>Halfway between the direction to the archer and the one from which the arrow comes down.</summary>
    public Vector3 GetThreatDir(Agent threatened)
    {
        var way = threatened.worldPosition - agent.worldPosition;
        var impact = trajectoryCalculator.SampleVector(way, TrajectoryAttribute.ImpactVelocity);
        return (-way.Normalised() - new Vector3(impact.X, impact.Y, impact.Z).Normalised()) / 2;
    }

    public float GetThreatDistance(Agent threatened) => Vector3.DistanceSquared(agent.worldPosition, threatened.worldPosition);

    public bool GetTreatValid(Agent threatened) => lineOfSight.Sees(threatened);

    protected override void OnDestroy()
    {
        ReleaseHeldArrow();
        currentSight = default;
        base.OnDestroy();
    }
}
