using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A squad of the player's: a hero and the soldiers whom he leads.</summary>
public sealed class EnglishSquad : Squad, IHeroSquad
{
    /// <summary>How far apart soldiers appear, and how much that varies, in widths of a soldier.</summary>
    const float spacing = 0.6f, scatter = 1.2f;

    /// <summary>Heard when the squad kills somebody, the more impressive the more seasoned it is: from level 1, 4, 7 and 10 on.</summary>
    static readonly AudioEventReference[] killSounds =
        [AudioEventReference.none, AudioEventReference.none, "Sfx/Juice/VeteranKill", "Sfx/Juice/EliteKill"];

    readonly Dictionary<VikingType, int> killsByType = [];

    /// <summary>The size of the squad, with a hero of good morale.</summary>
    public int baseSize = 9;

    public SquadTemplate template = null!;

    [NotCloned] public HeroDefinition? hero;

    /// <summary>How far the hero stands from the middle of the squad, away from the enemy, in sizes of a soldier.</summary>
    [NotCloned] public float formationOffset = 0.5f;

    /// <summary>All soldiers of the squad are there.</summary>
    public event Action? onSquadSpawnCompleteDelegate;

    public float damageDealt { get; private set; }

    /// <summary>The flag that the hero carries.</summary>
    public Standard? standard { get; private set; }
    public Stun? heroStun { get; private set; }

    public EnglishPatherSquad patherSquad { get; private set; } = null!;
    public NavSpotController navSpotController { get; private set; } = null!;
    public SquadUpgradeManager upgradeManager { get; private set; } = null!;

    void IHeroSquad.AddAbility(SceneObject template, int level) => upgradeManager.AddUpgrade(template, level);

    /// <summary>Whether the player has chosen the squad, and whether the pointer is on it.</summary>
    public FadeState selectedState { get; private set; } = null!;
    public FadeState hoverState { get; private set; } = null!;

    /// <summary>Parent of the states in which the whole squad does something special.</summary>
    public AgentState actionsState { get; private set; } = null!;

    public AgentState idleState { get; private set; } = null!;

    public static EnglishSquad? SelectedSquad => SquadSelector.HasInstance ? SquadSelector.Instance.selected : null;

    public Agent? HeroAgent => standard.Alive()?.GetAgent();

    public bool IsHeroAlive => HeroAgent is { alive.isActive: true };

    public override bool hasActiveAgents => base.hasActiveAgents && IsHeroAlive;

    public bool CanTakeOrders => hasActiveAgents && !HasLeft;

    /// <summary>Whether the squad is on a ship that has put to sea.</summary>
    public bool HasLeft => upgradeManager.FindUpgrade<EvacuateAbility>() is { HasLeft: true };

    public bool IsSelected => SelectedSquad == this;

    public Agent SoldierTemplate => (Agent)hero!.monoHero!.agent;

    /// <summary>The spot where the hero is, whoever holds it.</summary>
    public NavSpot? HeroNavSpot =>
        HeroAgent is { } agent ? faction.island!.navSpotter.NearestSpot(agent.worldPosition, includeOccupied: true) : null;

    /// <summary>The size of the full squad, with the hero. A hero of low morale finds fewer people.</summary>
    public int SquadSize => Math.Max(0, baseSize + (hero is null ? 0 : VitalityInfo.Of(hero.battleVitality)?.NumAdd ?? 0));

    public override void Init()
    {
        damageDealt = 0;
        killsByType.Clear();
        onAgentSpawned += agent => agent.DamageDealt += AddDamage;
        patherSquad = Get<EnglishPatherSquad>()!;
        navSpotController = GetBelow<NavSpotController>()!;
        upgradeManager = GetBelow<SquadUpgradeManager>()!;
        // Parts of the squad bind to these states while it gets ready, so they come first.
        selectedState = new("Selected", rootState);
        hoverState = new("Hover", rootState);
        actionsState = new("Actions", rootState);
        idleState = new("Idle", actionsState, exclusive: true);
        rootState.onVacant += () => actionsState.Activate();
        actionsState.onVacant += () => idleState.Activate();
        base.Init();
    }

    void AddDamage(Agent attacker, Agent victim, Attack attack) => damageDealt += attack.damage;

    public override void OnAgentDied(Agent agent)
    {
        base.OnAgentDied(agent);
        if (hero is null) return;
        hero.GetStats().soldiersLost++;
        if (agent == HeroAgent && hero.voice is { } voice) AudioEventWrapper.PostEvent(voice.deathAudio.id);
        else if (activeAgents.Count == 1) AudioEventWrapper.PostEvent("Sfx/Squad/LastOne", HeroAgent);
    }

    /// <summary>Counts a raider whom the squad has killed and who is gone now.</summary>
    public void RecordKill(VikingAgent raider)
    {
        killsByType[raider.kind] = killsByType.GetValueOrDefault(raider.kind) + 1;
        if (hero is not null) hero.GetStats().bountiesCollected += raider.goldValue;
    }

    /// <summary>Lets a raider be heard whom the squad has just killed.</summary>
    public void PlayKillSound(VikingAgent raider) =>
        FightSounds.PlayCombatEvent(killSounds.ClampedAt((level - 1) / 3), raider);

    /// <summary>Makes the squad one of another kind, with its orders' sounds.</summary>
    public void SetTemplate(SquadTemplate value)
    {
        template = value;
        NotifyAgentsChanged();
    }

    public Agent SpawnHero(NavPos place)
    {
        var agent = CreateAgent(template.heroAgent, place);
        DustParticles.Emit(place.worldPosition, Vector3.UnitY);
        standard = agent.Get<Standard>();
        heroStun = agent.Get<Stun>();
        return agent;
    }

    /// <summary>One soldier a step, around the spot on which the hero stands.</summary>
    public IEnumerator SpawnSoldiers(NavSpot spot)
    {
        var grid = new FormationGrid(SquadSize, spot);
        var radius = SoldierTemplate.Radius;
        yield return null;
        for (var i = agents.Count; i < SquadSize; i++)
        {
            var place = spot.navPos;
            place.Move(grid.SlotOffset(i) * (2 * radius * spacing) + Chance.Main.InUnitSphere().Flatten() * (radius * scatter));
            CreateAgent(SoldierTemplate, place);
            yield return null;
        }
        NotifyAgentsChanged();
        yield return null;
    }

    public void RaiseSquadSpawnComplete() => onSquadSpawnCompleteDelegate?.Invoke();

    /// <param name="showEffect">Whether the light is shown that falls on soldiers who were just chosen.</param>
    public void SetSelected(bool selected, bool showEffect)
    {
        selectedState.SetActive(selected);
        foreach (var agent in agents) agent.RaiseSelectionChanged(selected, showEffect && !CinematicCamera.IsCinematicActive);
    }

    public void SetHover(bool value) => hoverState.SetActive(value);

    public override void OnLevelEnd(LevelResult result)
    {
        foreach (var upgrade in upgradeManager) upgrade.OnLevelEnd();
    }

    /// <summary>
    /// What fighting has cost the hero: a little for each blow, more for each soldier who fell, most for the whole squad.
    /// </summary>
    float MoraleLoss => Protocol.Growth.MoraleLost(hero!.harbinger!.classJob, deaths, isLost: !hasActiveAgents, attackCount);

    /// <summary>The hero's morale after what he has gone through in this battle.</summary>
    public float Morale =>
        hero?.harbinger is { } known ? Math.Clamp(known.GetVitality() - MoraleLoss, 0, HarbingerData.GetMaxVitality()) : 0;

    public override Protocol.BattleUpdate BuildBattleReport() => new()
    {
        HeroUuid = hero?.harbinger?.Uuid ?? 0, Morale = Morale, Survive = hasActiveAgents,
        AttackCount = attackCount, Harm = damageDealt, Deaths = deaths,
        Monster =
        {
            killsByType.Select(kills =>
                new Protocol.MonsterInfo { Type = (int)kills.Key, Level = StrengthOf(kills.Key), KillCount = kills.Value }),
        },
    };

    /// <summary>How strong raiders of a kind are in this battle.</summary>
    int StrengthOf(VikingType raider) =>
        faction.island.Alive()?.levelNode?.levelState.enemyTypes.GetValueOrDefault(raider) ?? 0;

    /// <summary>Logs name soldiers by their hero.</summary>
    protected override string AgentName(Agent template) =>
        hero is null ? base.AgentName(template) : $"{hero.GetLocalizedName()}_{base.AgentName(template)}";

    protected override void OnDestroy()
    {
        base.OnDestroy();
        onSquadSpawnCompleteDelegate = null;
        (standard, heroStun, hero) = (null, null, null);
    }
}
