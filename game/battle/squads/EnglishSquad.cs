using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A squad of the player's: a hero and the soldiers whom he leads.</summary>
public sealed class EnglishSquad : Squad
{
    /// <summary>Of a soldier's width: how far apart they appear.</summary>
    const float spacing = 0.6f, scatter = 1.2f;

    /// <summary>Heard when somebody is killed, by how seasoned the squad is: from level 1, 4, 7 and 10 on.</summary>
    static readonly AudioEventReference[] killSounds = [AudioEventReference.none, AudioEventReference.none, "Sfx/Juice/VeteranKill", "Sfx/Juice/EliteKill"];

    readonly Dictionary<VikingType, int> killsByType = [];

    /// <summary>How many they are, the hero among them.</summary>
    public int baseSize = 9;

    public SquadTemplate template = null!;

    [NotCloned] public HeroDefinition? hero;

    /// <summary>Of a soldier's size: how far from the middle of the squad, away from the enemy, the hero stands.</summary>
    [NotCloned] public float formationOffset = 0.5f;

    /// <summary>Everybody is there.</summary>
    public event Action? onSquadSpawnCompleteDelegate;

    public float damageDealt { get; private set; }

    /// <summary>The hero's.</summary>
    public Standard? standard { get; private set; }
    public Stun? heroStun { get; private set; }

    public EnglishPatherSquad patherSquad { get; private set; } = null!;
    public NavSpotController navSpotController { get; private set; } = null!;
    public SquadUpgradeManager upgradeManager { get; private set; } = null!;

    /// <summary>Chosen by the player, and below the pointer.</summary>
    public FadeState selectedState { get; private set; } = null!;
    public FadeState hoverState { get; private set; } = null!;

    /// <summary>Something special that the whole squad does hangs below this.</summary>
    public AgentState actionsState { get; private set; } = null!;

    public AgentState idleState { get; private set; } = null!;

    public static EnglishSquad? SelectedSquad => SquadSelector.HasInstance ? SquadSelector.Instance.selected : null;

    public Agent? HeroAgent => standard.Alive()?.GetAgent();

    public bool IsHeroAlive => HeroAgent is { alive.isActive: true };

    public override bool hasActiveAgents => base.hasActiveAgents && IsHeroAlive;

    public bool CanTakeOrders => hasActiveAgents;

    public bool IsSelected => SelectedSquad == this;

    public Agent SoldierTemplate => hero!.monoHero!.agent;

    /// <summary>Where the hero is, whoever holds that spot.</summary>
    public NavSpot? HeroNavSpot => HeroAgent is { } agent ? faction.island!.navSpotter.NearestSpot(agent.worldPosition, includeOccupied: true) : null;

    public int SquadSize => Math.Max(0, baseSize);

    public override void Init()
    {
        damageDealt = 0;
        killsByType.Clear();
        onAgentSpawned += agent => agent.DamageDealt += AddDamage;
        patherSquad = Get<EnglishPatherSquad>()!;
        navSpotController = GetBelow<NavSpotController>()!;
        upgradeManager = GetBelow<SquadUpgradeManager>()!;
        // Parts of the squad bind to these while it gets ready.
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
    }

    /// <summary>The squad has killed a raider, who is gone now.</summary>
    public void RecordKill(VikingAgent raider) => killsByType[raider.kind] = killsByType.GetValueOrDefault(raider.kind) + 1;

    /// <summary>The squad has just killed a raider.</summary>
    public void PlayKillSound(VikingAgent raider) =>
        IslandGameplayManager.PlayCombatEvent(killSounds.ClampedAt((level - 1) / 3), raider);

    /// <summary>Makes it a squad of another kind.</summary>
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

    /// <param name="showEffect">Show the light that falls on those who were just chosen.</param>
    public void SetSelected(bool selected, bool showEffect)
    {
        selectedState.SetActive(selected);
        foreach (var agent in agents) agent.RaiseSelectionChanged(selected, showEffect);
    }

    public void SetHover(bool value) => hoverState.SetActive(value);

    public override void OnLevelEnd(LevelResult result)
    {
        foreach (var upgrade in upgradeManager) upgrade.OnLevelEnd();
    }

    /// <summary>What fighting has cost the hero: a little for each blow, more for each soldier who fell, most for the whole squad.</summary>
    float MoraleLoss
    {
        get
        {
            var perAttack = ConfigInfo.Of(13)[Math.Max(0, (int)hero!.harbinger!.classJob - 1)] / 10_000f;
            return ConfigInfo.Of(17)[0] * deaths + (hasActiveAgents ? 0 : ConfigInfo.Of(12)[0]) + perAttack * attackCount;
        }
    }

    /// <summary>The hero's, as it is after so much fighting.</summary>
    public float Morale => hero?.harbinger is { } known ? Math.Clamp(known.GetVitality() - MoraleLoss, 0, HarbingerData.GetMaxVitality()) : 0;

    public override Protocol.BattleUpdate BuildBattleReport() => new()
    {
        HeroUuid = hero?.harbinger?.Uuid ?? 0, Morale = Morale, Survive = hasActiveAgents, AttackCount = attackCount, Harm = damageDealt, Deaths = deaths,
        Monster = { killsByType.Select(static kills => new Protocol.MonsterInfo { Type = (int)kills.Key, KillCount = kills.Value }) },
    };

    protected override void OnDestroy()
    {
        base.OnDestroy();
        onSquadSpawnCompleteDelegate = null;
        (standard, heroStun, hero) = (null, null, null);
    }
}
