namespace Varnhold.Skerrywar;

/// <summary>The squad lowers its spears and runs as one block to another spot. Whoever is in the way is run down.</summary>
/// <remarks>
/// The block is moved as a whole, by its front: <see cref="PikeChargeComponent"/> keeps each soldier at his place behind it.
/// </remarks>
public sealed class PikeChargeAbility : NavSpotTargetableAbility
{
    /// <summary>What one level is worth.</summary>
    /// <param name="attackSettings">Added to what a stab does anyway.</param>
    /// <param name="range">How far away the target may be.</param>
    /// <param name="speed">Of the block, in units a second. The faster, the sooner it strikes with full force again.</param>
    public readonly record struct Settings(AttackSettings attackSettings, float range = 3.25f, float speed = 4);

    /// <summary>Seconds in which the spears come down, and in which the squad stands when it has arrived.</summary>
    const float preparation = 0.5f, aftermath = 0.3f;

    /// <summary>The hero has to stand on his spot, and his people as near to him as that.</summary>
    const float heroReach = 0.2f, soldierReach = 1;

    /// <summary>What is left of a hit for the one who is hit next.</summary>
    const float nextHit = 0.8f;

    /// <summary>Of the damage of a stab: what the block does to all who stand where it stops.</summary>
    const float arrivalDamage = 0.3f;

    const float arrivalKnockback = 2;
    const string hitSounds = "Spear";

    static readonly AudioEventReference[] chargeSounds =
        ["Sfx/Ability/PikeCharge/Charge01", "Sfx/Ability/PikeCharge/Charge02", "Sfx/Ability/PikeCharge/Charge03"];

    /// <summary>By the level of the ability.</summary>
    public Settings[] levelSettings = new Settings[3];

    /// <summary>All who can take part, the hero first; and those who stand in line.</summary>
    readonly List<PikeChargeComponent> chargers = new(9), readyChargers = new(9);

    /// <summary>Who was run down already.</summary>
    readonly List<Agent> hitAgents = [];

    Settings currentSettings;
    AttackSettings chargeAttack;
    NavSpot fromSpot = null!;
    NavPos startNavPos, endNavPos;
    float chargeDuration, hitRadius, hitMultiplier;
    bool inFormation;
    AgentState prepareState = null!, arrivedState = null!;

    /// <summary>Where the middle of the block is.</summary>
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

    /// <summary>More than a third of the squad has to stand around the hero.</summary>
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

    /// <summary>Those who are late join in, until there is no more time.</summary>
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

    /// <summary>One a frame, by whoever's spear is nearest.</summary>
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
            var distance = Vector3.DistanceSquared(spear.spearTip, point);
            if (distance < least) (nearest, least) = (spear, distance);
        }
        return nearest;
    }

    /// <summary>Where the block stops, everybody is thrown back, whether he was run down before or not.</summary>
    void StrikeAllAround(Vector3 middle)
    {
        var victims = ListPool<Agent>.Get();
        victims.AddRange(AgentQueries.AgentsInRadius(middle, hitRadius, squad.faction.enemy));    // whoever is hit may ask for others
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
        if (squad.standard.Alive() is { } standard) AudioEventWrapper.PostEvent(chargeSounds.ClampedAt(level), standard, AudioAction.Stop);
    }
}
