namespace Varnhold.Skerrywar;

/// <summary>Lets the squad lower its spears and run as one block to another spot. Enemies in its way are run down.</summary>
/// <remarks>
/// The block is moved as a whole, by its front: <see cref="PikeChargeComponent"/> keeps each soldier at his place behind it.
/// </remarks>
public sealed class PikeChargeAbility : NavSpotTargetableAbility
{
    /// <summary>Strength of the charge at one level.</summary>
    /// <param name="attackSettings">Added to the strength of a stab.</param>
    /// <param name="range">How far away the target may be.</param>
    /// <param name="speed">Speed of the block, in units a second. A faster block strikes with full force again sooner.</param>
    public readonly record struct Settings(AttackSettings attackSettings, float range = 3.25f, float speed = 4);

    /// <summary>Seconds in which the spears come down, and for which the squad stands still after its arrival.</summary>
    const float preparation = 0.5f, aftermath = 0.3f;

    /// <summary>How near the hero has to be to his spot, and his soldiers to him, to begin.</summary>
    const float heroReach = 0.2f, soldierReach = 1;

    /// <summary>Share of a hit's strength that is left for the next victim.</summary>
    const float nextHit = 0.8f;

    /// <summary>Damage to all enemies around the place where the block stops, as a share of a stab's.</summary>
    const float arrivalDamage = 0.3f;

    const float arrivalKnockback = 2;
    const string hitSounds = "Spear";

    static readonly AudioEventReference[] chargeSounds =
        ["Sfx/Ability/PikeCharge/Charge01", "Sfx/Ability/PikeCharge/Charge02", "Sfx/Ability/PikeCharge/Charge03"];

    /// <summary>The settings by the level of the ability.</summary>
    public Settings[] levelSettings = new Settings[3];

    /// <summary>All soldiers who can take part, the hero first, and those of them who stand in line already.</summary>
    readonly List<PikeChargeComponent> chargers = new(9), readyChargers = new(9);

    /// <summary>Enemies who were run down already.</summary>
    readonly List<Agent> hitAgents = [];

    Settings currentSettings;
    AttackSettings chargeAttack;
    NavSpot fromSpot = null!;
    NavPos startNavPos, endNavPos;
    float chargeDuration, hitRadius, hitMultiplier;
    bool inFormation;
    AgentState prepareState = null!, arrivedState = null!;

    /// <summary>The middle of the block's front.</summary>
    public NavPos frontNavPos { get; private set; }

    public Vector3 chargeDir { get; private set; }

    public AgentState chargingState { get; private set; } = null!;

    public override bool IsUnavailable => base.IsUnavailable || !inFormation;

    protected override void Initialise()
    {
        base.Initialise();
        currentSettings = levelSettings[level];
        Get<LineChargeTargeter>()!.maxRange = currentSettings.range;
        foreach (var agent in squad.agents) OnMemberAdded(agent);
        squad.onAgentCreated += OnMemberAdded;
        squad.onAgentRemoved += agent => chargers.RemoveAll(charger => !charger.IsAlive() || charger.GetAgent() == agent);

        prepareState = new("Prepare", activeState, exclusive: true);
        chargingState = new("Charging", activeState, exclusive: true);
        arrivedState = new("Arrived", activeState, exclusive: true);
        activeState.onEnter += () => prepareState.Activate();
        prepareState.AddUpdate(UpdatePrepare);
        chargingState.onEnter += OnChargingEntered;
        chargingState.AddUpdate(UpdateCharging);
        arrivedState.AddUpdate(() => { if (arrivedState.timeActive > aftermath) Finish(); });
        activeState.onExit += OnChargeActiveExit;
    }

    void OnMemberAdded(Agent agent) => chargers.Add(agent.GetOrAddComponent<PikeChargeComponent>().SetUpCharger(this));

    public override void UpdateWhileShown()
    {
        base.UpdateWhileShown();
        UpdateReadiness();
    }

    /// <summary>Checks whether the squad can charge: more than a third of it has to stand around the hero.</summary>
    void UpdateReadiness()
    {
        readyChargers.Clear();
        if (squad.HeroAgent is { aliveAndGrounded.isActive: true } hero && (sourceSpot ?? squad.HeroNavSpot) is { } spot)
        {
            var place = hero.worldPosition;
            if (Vector3.DistanceSquared(spot.footprintBounds.ClosestPoint(place), place) < heroReach * heroReach)
                foreach (var charger in chargers)
                    if (IsBeside(charger, place)) readyChargers.Add(charger);
        }
        inFormation = readyChargers.Count > chargers.Count / 3 + 1;
    }

    static bool IsBeside(PikeChargeComponent charger, Vector3 hero) =>
        charger.spear is null || Vector3.Distance(charger.GetAgent()!.worldPosition, hero) < soldierReach;

    public override string GetNotificationTerm() =>
        chargers.Count < 2 ? "UPGRADES/COMMON/TOOLTIPS/PIKE_CHARGE_TOO_FEW"
        : inFormation ? base.GetNotificationTerm()
        : "UPGRADES/COMMON/TOOLTIPS/PIKE_CHARGE_FORMATION";

    protected override void ApplyToTarget(NavSpot from, NavSpot to)
    {
        SquadOrders.MoveOrDisplace(squad, to, drawRoute: false);
        fromSpot = from;
        frontNavPos = startNavPos = from.navPos;
        endNavPos = to.navPos;
        var way = endNavPos.worldPosition - startNavPos.worldPosition;
        chargeDir = way.Normalised();
        chargeDuration = way.Length() / currentSettings.speed;
        foreach (var charger in readyChargers) charger.BeginAnticipation(chargeDir);

        if (chargers.Find(static charger => charger.spear is not null) is not { spear: { } spear } first) return;
        var breadth = MathF.Sqrt(chargers.Count);
        hitRadius = breadth * first.GetAgent()!.Radius * 1.2f + 0.3f;
        chargeAttack = AttackSettings.Sum(spear.CurrentAttack, currentSettings.attackSettings);
        chargeAttack.damage *= 0.1f * breadth + 1;
    }

    /// <summary>Lets soldiers who are late join the line, until there is no more time.</summary>
    void UpdatePrepare()
    {
        var share = prepareState.timeActive / preparation;
        foreach (var charger in chargers)
            if (!charger.anticipationState.isActive && charger.GetAgent() is { aliveAndGrounded.isActive: true } agent
                && fromSpot.distanceField.SampleDistance(agent.navPos) < (1 - share) * 0.5f) charger.BeginAnticipation(chargeDir);
        if (share > 1) chargingState.Activate();
    }

    void OnChargingEntered()
    {
        foreach (var charger in chargers) charger.BeginCharge();
        hitAgents.Clear();
        hitMultiplier = 1;
        if (squad.standard.Alive() is { } standard) AudioEventWrapper.PostEvent(chargeSounds.ClampedAt(level), standard);
    }

    void UpdateCharging()
    {
        if (Time.Delta == 0) return;    // nobody is struck in a pause
        var point = Maths.Lerp(startNavPos.worldPosition, endNavPos.worldPosition, chargingState.timeActive / chargeDuration);
        var front = frontNavPos;
        front.worldPosition = point;
        if ((front.worldPosition - point).GroundLength() > 0.1f) front = new(front.mesh!, point, isWorldPoint: true, heightWeight: 1);
        frontNavPos = front;
        hitMultiplier = Maths.MoveTowards(hitMultiplier, 1, Time.Delta * currentSettings.speed);
        if (chargingState.timeActive < chargeDuration) SpearNext(point);
        else
        {
            StrikeAllAround(endNavPos.worldPosition);
            arrivedState.Activate();
        }
    }

    /// <summary>Hits one enemy in each frame, with the spear that is nearest to him.</summary>
    void SpearNext(Vector3 front)
    {
        Agent? victim = null;
        foreach (var enemy in AgentQueries.AgentsInRadius(front, hitRadius, squad.faction.enemy))
        {
            if (hitAgents.Contains(enemy)) continue;
            victim = enemy;
            break;
        }
        if (victim is null || NearestSpear(victim.GetCentre()) is not { } striker) return;
        hitAgents.Add(victim);
        var attack = new Attack(chargeAttack, striker.GetAgent()!.damageMultiplier * hitMultiplier, chargeDir,
            victim.GetCentre() - chargeDir * (victim.Radius * 0.7f), striker, squad, hitSounds, PrefabManager.Instance.hitEffect);
        hitMultiplier *= nextHit;
        victim.DealDamage(attack);
    }

    Spear? NearestSpear(Vector3 point)
    {
        var (nearest, least) = ((Spear?)null, float.MaxValue);
        foreach (var charger in chargers)
        {
            if (charger.spear.Alive() is not { } spear) continue;
            var distance = Vector3.DistanceSquared(spear.ReachPoint, point);
            if (distance < least) (nearest, least) = (spear, distance);
        }
        return nearest;
    }

    /// <summary>Throws back all enemies around the place where the block stops, even those who were run down before.</summary>
    void StrikeAllAround(Vector3 middle)
    {
        var victims = ListPool<Agent>.Get();
        // copied, because others may ask for agents when somebody is hit
        victims.AddRange(AgentQueries.AgentsInRadius(middle, hitRadius, squad.faction.enemy));
        foreach (var victim in victims)
        {
            if (!victim.aliveAndGrounded.isActive) continue;
            var point = Maths.MoveTowards(victim.worldPosition, middle, victim.Radius * 0.7f) + Vector3.UnitY * victim.CentreHeight;
            var attack = new Attack(chargeAttack, (squad.hero?.attackMultiplier ?? 1) * arrivalDamage,
                (victim.worldPosition - middle).Normalised() * 0.6f + chargeDir, point, this, squad, hitSounds, effect: null);
            attack.knockback += arrivalKnockback;
            victim.DealDamage(attack);
        }
        ListPool<Agent>.Release(victims);
    }

    void OnChargeActiveExit()
    {
        foreach (var charger in chargers) charger.EndCharge();
        if (squad.Alive()?.standard.Alive() is { } standard)
            AudioEventWrapper.PostEvent(chargeSounds.ClampedAt(level), standard, AudioAction.Stop);
    }
}
