namespace Varnhold.Skerrywar;

/// <summary>
/// The brain of a swordsman, who fights in a line with others: he keeps his place, gives way when pressed, and charges together with his
/// neighbours.
/// </summary>
/// <remarks>
/// He does one thing at a time: follows the order, holds the line, hunts an enemy who can't fight back, charges, strikes, or is locked
/// blade to blade. His stamina decides how long he can keep it up.
/// </remarks>
public sealed partial class Swordsman : CloseCombatBrain, IAttackResponder
{
    /// <summary>Enemies nearer than this make the soldier get ready.</summary>
    const float alertDistance = 4;

    /// <summary>How far from his place a soldier hunts: to begin with, and once he is hunting. A hero stays with his people.</summary>
    const float huntDistance = 2, huntOnDistance = 3, heroHuntDistance = 1;

    /// <summary>
    /// A soldier near his place first deals with raiders who have bows or torches: nobody else keeps them from their work. He goes for one
    /// who is a step away, whoever stands around. Otherwise he goes so far for the nearest raider if he has a bow, or burns a house.
    /// </summary>
    const float aStep = 1.5f, forBowmen = 2, forArsonists = 3;

    /// <summary>
    /// How much farther than that his place may lie behind him once he hunts. Else he would turn back a step before the raider. Whoever has
    /// given up does not set off again from there, or he would run to and fro. Only a hero without company may do so from a little way off.
    /// </summary>
    const float leash = 2, shortLeash = 1;

    /// <summary>Seconds after which a raider attacks defenders who keep their places, however many, or walks on if none is near.</summary>
    const double patience = 8;

    /// <summary>A squad that is ordered to the spot where it stands clears so much ground to each side.</summary>
    const float clearedDistance = 0.675f;

    // Set by the template; one entry for each level of the squad, from firstLevel on

    public float[] damageByLevel = [1], knockbackByLevel = [1], stunByLevel = [1];
    public int firstLevel = 1;

    /// <summary>Stamina that one swing takes.</summary>
    public float attackStaminaCost = 0.5f;

    public AudioEventReference swingSound = "Sfx/English/Sword/Swing", chargeSound = "Sfx/English/SwordShield/Charge";

    /// <summary>First part of the names of the sounds when the soldier hits.</summary>
    public string hitSoundBank = "Sfx/English/Sword";

    /// <summary>The soldier's stamina. He is fresh at 1; it may fall below 0.</summary>
    [NotCloned] public float stamina = 1;

    SpearSquadCoordinator? spearCoordinator;
    Func<Agent, bool> shieldFilter = null!;    // made once, since a hunting soldier asks in each frame
    bool hasStandard;
    Arsonist? arsonist;

    /// <summary>How far the soldier had walked when he began to hunt or charge.</summary>
    float markDistance;

    double readySince;

    public Shield? shield { get; private set; }

    public AgentState idleState { get; private set; } = null!;
    public AgentState recoverState { get; private set; } = null!;
    public AgentState readyState { get; private set; } = null!;
    public AgentState chargeState { get; private set; } = null!;
    public AgentState huntingState { get; private set; } = null!;
    public AgentState attackingState { get; private set; } = null!;
    public AgentState clashingState { get; private set; } = null!;

    public float DamageAtLevel => damageByLevel.AtLevel(agent.squad.level, firstLevel);
    public float KnockbackAtLevel => knockbackByLevel.AtLevel(agent.squad.level, firstLevel);
    public float StunAtLevel => stunByLevel.AtLevel(agent.squad.level, firstLevel);

    /// <summary>Whether the soldier leads others, who do the hard work.</summary>
    bool hasStandardSupport => hasStandard && agent.squad.agents.Count > 1;

    /// <summary>Whether he leads archers or spearmen, who don't run at raiders with him. He would face them alone.</summary>
    bool hasNoCompany => hasStandardSupport && agent.squad.GetCoordinator<SwordSquadCoordinator>().TrackedSwordsmen.Count < 2;

    /// <summary>Whether he is a raider who has waited long enough for defenders who keep their places.</summary>
    bool isImpatient => agent.IsViking && Time.Now - readySince > patience;

    protected override void Setup()
    {
        base.Setup();
        shield = Get<Shield>();
        shieldFilter = ShieldAttackFilter;
        hasStandard = Get<Standard>() is not null;
        arsonist = Get<Arsonist>();
        idleState = new("Idle", brainState, exclusive: true);
        recoverState = new("Recover", brainState, exclusive: true);
        readyState = new("Ready", brainState, exclusive: true);
        chargeState = new("Charge", brainState, exclusive: true);
        huntingState = new("Hunting", brainState, exclusive: true);
        attackingState = new("Attacking", brainState, exclusive: true);
        clashingState = new("Clashing", brainState, exclusive: true);

        brainState.onVacant += () => idleState.Activate();
        brainState.AddUpdate(ShareStamina);
        brainState.AddUpdate(ScanNeighbours);
        idleState.AddUpdate(IdleUpdate);
        readyState.onEnter += ClearTarget;
        readyState.onEnter += () => readySince = Time.Now;
        readyState.AddUpdate(ReadyUpdate);
        huntingState.onEnter += MarkStateStart;
        huntingState.AddUpdate(HuntUpdate);
        huntingState.onExit += ClearTarget;
        chargeState.onEnter += MarkStateStart;
        chargeState.AddUpdate(ChargeUpdate);
        attackingState.AddUpdate(AttackUpdate);
        attackingState.onExit += ClearTarget;
        attackingState.onActiveChanged += agent.SuspendMoveAnimate;
        clashingState.onEnter += OnClashEnter;
        clashingState.AddUpdate(ClashUpdate);
        clashingState.onActiveChanged += agent.SuspendMoveAnimate;
        actingState.onExit += ChooseStateAfterActing;
        recoverState.AddUpdate(() => readyState.SetActive(agent.body.hopState.isActive));
        recoverState.onExit += () => stamina = 0;
        agent.dead.onEnter += OnDeath;
    }

    /// <summary>Makes the soldier the hero of spearmen, who stays behind their spears.</summary>
    public void SetSpearCoordinator(SpearSquadCoordinator coordinator) => spearCoordinator = coordinator;

    void MarkStateStart() => markDistance = agent.distanceWalked;

    void IdleUpdate()
    {
        stamina = 1;
        if (agent.ticks.Tick8())
        {
            if (TryActions()) return;
            if (agent.flowDistance < alertDistance)
            {
                readyState.Activate();
                return;
            }
        }
        currentOrder.ApplyOrder();
    }

    void ReadyUpdate()
    {
        stamina = Maths.MoveTowards(stamina, 1, Time.Delta);
        var (foeWay, foeDistance) = (agent.flowDirection, agent.flowDistance);
        var wished = agent.orderDirection * (isImpatient ? 1 : VectorUtility.Remap(agent.orderDistance, 0, 1, 1, 0.1f));
        agent.heading = wished * Math.Clamp(stamina, 0, 1) - foeWay * (2 * agent.secondaryThreat);
        if (agent.threat > 0) GiveWay(wished);
        else agent.heading -= foeWay * VectorUtility.Remap(foeDistance, 0.1f, 0.4f, 1, 0);

        if (agent.ticks.Tick2() && Decide()) return;
        LookAlong(Vector3.Dot(foeWay, agent.orderDirection) > 0 || agent.IsThreatened || foeDistance < 2 ? foeWay : wished);
    }

    /// <summary>Lets the soldier step back from several enemies. The more of the ground is ours, the less he does.</summary>
    void GiveWay(Vector3 wished)
    {
        if (agent.IsViking) agent.heading *= 0.1f;
        else if (agent.FlowTarget is { } foe && agent.orderDistance < 0.5f && agent.squad is EnglishSquad { patherSquad.target: { } post })
        {
            // If the enemy has yet to pass our spot, the soldier moves back along the enemy's own way, to stay before him.
            var order = foe.brain.currentOrder;
            if (order.SampleDistance(post.navPos) < foe.orderDistance) agent.heading += order.SampleDirection(agent.navPos) * 0.3f;
        }
        var step = -agent.flowDirection * (agent.threat * Maths.Lerp(1.4f, 0.9f, agent.Control) * Maths.Lerp(1.4f, 0.9f, stamina));
        if (agent.IsEnglish && agent.orderDistance < 2 && Vector3.Dot(step, wished) < 0)
        {
            var home = wished.Normalised();
            step -= home * (Vector3.Dot(step, home) * 0.5f);
        }
        agent.heading += step;
    }

    /// <returns>Whether the soldier does something else now.</returns>
    bool Decide()
    {
        if (arsonist is { isTorchbearer: true } && TryActions()) return true;
        if (MenaceBeside() is { } menace)
        {
            huntingState.Activate();
            target = menace;
            return true;
        }
        var foe = agent.FlowTarget;
        if (!(hasStandardSupport && agent.orderDistance < 1) && IsInTheWay(foe)
            || isImpatient && agent.flowDistance < huntDistance)
        {
            StartCharge();
            return true;
        }
        if (agent.flowDistance > alertDistance)
        {
            idleState.Activate();
            return true;
        }
        if (CanEngage(foe, hasStandardSupport ? heroHuntDistance : huntDistance))
        {
            huntingState.Activate();
            target = foe;
            return true;
        }
        return TryActions();
    }

    /// <summary>Whether an enemy keeps the soldier from his place, or stands on it.</summary>
    bool IsInTheWay(Agent? foe)
    {
        if (foe is null || stamina <= 0 || foe.FlowTarget != agent && foe.flowData.dangerous) return false;
        var fromPost = currentOrder.SampleDistance(foe.navPos);
        if (agent.IsEnglish && (fromPost < 1 || agent.IsThreatened) && agent.orderDistance < 0.5f && foe.orderDistance < 0.2f) return true;
        return (agent.flowDistance < 1 || agent.IsThreatened)
            && Vector3.Dot(agent.flowDirection, agent.orderDirection) > 0 && fromPost < agent.orderDistance + 0.5f;
    }

    /// <summary>Whether the soldier may go after an enemy. Those who can fight hand to hand are met in the line, not hunted.</summary>
    /// <param name="range">How far from his own place the soldier may go.</param>
    public bool CanEngage(Agent? candidate, float range)
    {
        if (candidate is not { aliveAndGrounded.isActive: true }) return false;
        if (IsMenaceAtHand(candidate)) return true;
        if (candidate.untargetable) return false;
        if (candidate == agent.FlowTarget && agent.flowDistance < range / 2 && Vector3.Dot(agent.flowDirection, agent.orderDirection) > 0)
            return true;
        return currentOrder.SampleDistance(candidate.navPos) < range;
    }

    /// <summary>The nearest raider with a bow or a torch who is a step away, also behind others.</summary>
    Agent? MenaceBeside()
    {
        if (!agent.IsEnglish || agent.orderDistance >= huntOnDistance || agent.flowDistance > aStep) return null;
        foreach (var raider in AgentQueries.AgentsInRadiusSorted(agent.GetCentre(), aStep, agent.faction.enemy))
            if (IsMenace(raider) && agent.CanReach(raider)) return raider;
        return null;
    }

    bool IsMenace(Agent raider) => ReachFor(raider) > 0;

    float ReachFor(Agent raider)
    {
        var far = raider.brain is Archery ? forBowmen : raider.Get<Arsonist>() is { IsAtHouse: true } ? forArsonists : 0;
        return hasNoCompany ? Math.Min(far, aStep) : far;
    }

    bool IsMenaceAtHand(Agent foe) => agent.IsEnglish && ReachFor(foe) is > 0 and var far
        && agent.orderDistance < far + (huntingState.isActive ? leash : hasNoCompany ? shortLeash : 0)
        && (foe == agent.FlowTarget ? agent.flowDistance < far
            : Vector3.Distance(foe.worldPosition, agent.worldPosition) < far && agent.CanReach(foe));

    void HuntUpdate()
    {
        if (target is not { aliveAndGrounded.isActive: true }) target = null;
        if (agent.FlowTarget is { } foe && foe != target && CanEngage(foe, huntOnDistance)) target = foe;
        else if (!CanEngage(target, huntOnDistance))
        {
            readyState.Activate();
            return;
        }
        if (TryStartAttack(target, shieldFilter)) return;
        if (agent.CanReach(target)) agent.heading = target!.navPos.position - agent.navPos.position;
        else if (agent.flowData is { hittable: true, dangerous: false } || target == agent.FlowTarget && IsMenaceAtHand(target!))
            agent.heading = agent.flowDirection;
        else
        {
            readyState.Activate();
            return;
        }
        LookAlong(agent.heading);
    }

    void ChooseStateAfterActing()
    {
        if (!agent.aliveAndGrounded.isActive) return;
        if (agent.body.slideState.isActive)
        {
            recoverState.Activate();
            return;
        }
        var next = readyState;
        if (stamina > 0.1f)
            foreach (var neighbour in neighbours)
            {
                if (neighbour.Alive() is not { } friend) continue;
                if (friend.chargeState.isActive) next = chargeState;
                else if (friend.huntingState.isActive) next = huntingState;
                else continue;
                break;
            }
        next.Activate();
    }

    protected override void OnPathTarget(IPathTarget? target)
    {
        if (target is not NavSpot spot) return;
        if (huntingState.isActive || chargeState.isActive) readyState.Activate();
        if (readyState.isActive && agent.FlowTarget is not null
            && new Box(spot.Transform.Position, new(clearedDistance)).Contains(Transform.Position)) StartCharge();
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        (spearCoordinator, shield, arsonist) = (null, null, null);
        Array.Clear(neighbours);
        Array.Clear(adjacentSlots);
        nearbyCursor = null;
    }
}
