namespace Varnhold.Skerrywar;

/// <summary>Agents that belong together. They are children of the squad's object, which is on while one of them is in play.</summary>
/// <remarks>What all agents do together is up to the squad's coordinators: one of each kind, found or made when somebody asks.</remarks>
public class Squad : Component
{
    /// <summary>Room around the agents in the squad's box, on each side.</summary>
    const float padding = 0.1f;

    /// <summary>A squad that nobody has given a place begins on one of so many triangles: the highest ones of the ground.</summary>
    const int spawnTriangles = 6;

    /// <summary>All squads there are, and those with somebody in play.</summary>
    public static readonly List<Squad> allSquads = [], activeSquads = [];

    public Faction faction = null!;

    /// <summary>How seasoned the squad is; 0 and 1 are the first levels.</summary>
    public int level;

    [NotCloned] public NavPos spawnPos;

    /// <summary>Told with the squad and its victim.</summary>
    public event Action<Squad, Agent>? onEnemyKilled;

    /// <summary>The last agent in play has died.</summary>
    public event Action? onWipedOut;

    public event Action? onDestroyed;

    /// <summary>No agent is left, not even a dead one.</summary>
    public event Action? onEmptied;

    /// <summary>Told after any agent came or went.</summary>
    public event Action? onAgentsChanged;

    /// <summary>An agent was made and set up.</summary>
    public event Action<Agent>? onAgentCreated;

    /// <summary>An agent has come into play.</summary>
    public event Action<Agent>? onAgentSpawned;

    public event Action<Agent>? onAgentRemoved;

    /// <summary><see cref="deaths"/> or <see cref="attackCount"/> have grown.</summary>
    public event Action? onStatsChanged;

    readonly AgentStateRoot stateRoot = new(4);
    readonly Dictionary<Type, SquadCoordinator> coordinators = [];
    int agentNameCounter;

    /// <summary>All agents of the squad, in the order in which they were made.</summary>
    public List<Agent> agents { get; } = [];

    /// <summary>The agents who are in play and have not died.</summary>
    public List<Agent> activeAgents { get; } = [];

    /// <summary>The box around all agents, as of the last frame.</summary>
    public Box bounds { get; private set; }

    public IClickReceiver? clickReceiver { get; private set; }

    /// <summary>Listeners that are told of everybody whom the squad has killed.</summary>
    public List<IKillListener> killListeners { get; private set; } = [];

    /// <summary>How many agents died while others went on.</summary>
    protected int deaths { get; private set; }

    protected int attackCount { get; private set; }

    /// <summary>Active while an agent of the squad is in play.</summary>
    public AgentState rootState => stateRoot.rootState;

    public virtual bool hasActiveAgents => activeAgents.Count > 0;

    public bool isWipedOut => !hasActiveAgents;

    /// <summary>Makes a new squad like this one.</summary>
    public Squad CreateSquad(NavPos place, Faction faction)
    {
        var squad = this.Clone(faction.island!.runContainer!.Object);
        (squad.spawnPos, squad.faction) = (place, faction);
        squad.Init();
        return squad;
    }

    /// <summary>Makes a new squad like this one, somewhere up on the island.</summary>
    public Squad CreateSquad(Faction faction)
    {
        var triangles = faction.island!.navigationMesh.triangles;
        return CreateSquad(triangles[^Chance.Main.Int(1, Math.Min(spawnTriangles, triangles.Length) + 1)].CentrePos, faction);
    }

    /// <summary>Gets the squad ready. To be called once.</summary>
    public virtual void Init()
    {
        deaths = 0;
        clickReceiver = Get<IClickReceiver>();
        var present = AllBelow<SquadCoordinator>();
        foreach (var coordinator in present) coordinators.Add(coordinator.GetType(), coordinator);
        foreach (var coordinator in present) coordinator.Init(this);
        foreach (var part in AllBelow<ISquadSetup>()) part.SquadSetup(this);
        killListeners = AllBelow<IKillListener>();
        allSquads.Add(this);
        faction.squads.Add(this);
        NotifyAgentsChanged();
        rootState.onActiveChanged += OnRootStateChanged;
        rootState.Deactivate();
    }

    void OnRootStateChanged(bool isActive)
    {
        Object.Active = isActive;
        faction.activeSquads.Remove(this);
        activeSquads.Remove(this);
        if (!isActive) return;
        faction.activeSquads.Add(this);
        activeSquads.Add(this);
    }

    /// <summary>Adds a new agent, who is not in play yet.</summary>
    public Agent CreateAgent(Agent template, NavPos place)
    {
        var agent = template.Clone(Object, AgentName(template));
        (agent.faction, agent.squad) = (faction, this);
        agents.Add(agent);
        agent.SetupAgent(place);
        onAgentCreated?.Invoke(agent);
        agent.spawned.onActiveChanged += isSpawned => OnSpawnedChanged(agent, isSpawned);
        NotifyAgentsChanged();
        return agent;
    }

    public void SpawnAgents(Agent template, int count)
    {
        for (var i = 0; i < count; i++) CreateAgent(template, spawnPos.triangle!.CentrePos);
        NotifyAgentsChanged();
    }

    void OnSpawnedChanged(Agent agent, bool isSpawned)
    {
        if (isSpawned)
        {
            activeAgents.Add(agent);
            onAgentSpawned?.Invoke(agent);
        }
        else activeAgents.Remove(agent);
        rootState.SetActive(activeAgents.Count > 0);
    }

    /// <summary>Takes an agent out of the squad.</summary>
    public virtual void RemoveAgent(Agent agent)
    {
        activeAgents.Remove(agent);
        if (!agents.Remove(agent)) return;
        if (agents.Count == 0)
        {
            onEmptied?.Invoke();
            Object.Active = false;
        }
        onAgentRemoved?.Invoke(agent);
        NotifyAgentsChanged();
    }

    public virtual void OnAgentDied(Agent agent)
    {
        if (!activeAgents.Remove(agent)) return;
        if (activeAgents.Count > 0)
        {
            deaths++;
            onStatsChanged?.Invoke();
        }
        else
        {
            onWipedOut?.Invoke();
            activeSquads.Remove(this);
            faction.activeSquads.Remove(this);
        }
    }

    public void CountAttack()
    {
        attackCount++;
        onStatsChanged?.Invoke();
    }

    /// <param name="killer">The agent of this squad who killed; null if his victim was thrown, and died of the fall.</param>
    public virtual void ReportKill(Agent? killer, Agent victim)
    {
        foreach (var listener in killListeners) listener.OnKill(victim);
        onEnemyKilled?.Invoke(this, victim);
    }

    public virtual void OnLevelEnd(LevelResult result) { }

    public virtual Protocol.BattleUpdate BuildBattleReport() => new();

    protected virtual string AgentName(Agent template) => $"{template.Name}_{agentNameCounter++}";

    public void NotifyAgentsChanged() => onAgentsChanged?.Invoke();

    /// <summary>The squad's coordinator of a kind. If it has none yet, it gets one.</summary>
    public T GetCoordinator<T>() where T : SquadCoordinator, new()
    {
        if (coordinators.TryGetValue(typeof(T), out var known)) return (T)known;
        var coordinator = new T();
        Object.Add(new SceneObject(typeof(T).Name) { coordinator });
        coordinators.Add(typeof(T), coordinator);
        coordinator.Init(this);
        return coordinator;
    }

    /// <summary>A place that is about where the squad is.</summary>
    public NavPos GetNavPos()
    {
        if (agents.Count == 0) return spawnPos;
        var centre = Vector3.Zero;
        foreach (var agent in agents) centre += agent.worldPosition / agents.Count;
        var nearest = NavPos.empty;
        var best = float.MaxValue;
        foreach (var agent in agents)
        {
            var distance = Vector3.DistanceSquared(agent.worldPosition, centre);
            if (!agent.navPos.isValid || distance >= best) continue;
            (nearest, best) = (agent.navPos, distance);
        }
        if (!nearest.isValid) return new(faction.island!.navigationMesh, centre, isWorldPoint: true, heightWeight: 1);
        nearest.worldPosition = centre;
        return nearest;
    }

    /// <summary>Where in the squad an agent stands, −1 to 1 on each axis. By chance where the squad has no size.</summary>
    public Vector3 NormalizedOffset(Agent agent)
    {
        var offset = agent.worldPosition - bounds.Centre;
        for (var i = 0; i < 3; i++) offset[i] = bounds.HalfSize[i] > 0 ? offset[i] / bounds.HalfSize[i] : Chance.Main.Float(-1, 1);
        return offset;
    }

    protected override void OnUpdate()
    {
        UpdateBounds();
        stateRoot.UpdateStates();
    }

    void UpdateBounds()
    {
        if (agents.Count == 0) return;
        Vector3 min = agents[0].worldPosition, max = min;
        foreach (var agent in agents) (min, max) = (Vector3.Min(min, agent.worldPosition), Vector3.Max(max, agent.worldPosition));
        bounds = Box.Between(min, max).Grown(padding);
    }

    protected override void OnDestroy()
    {
        onDestroyed?.Invoke();
        foreach (var agent in agents) agent.Object.Destroy();   // agents hang below the ground that they stand on, not below the squad
        activeSquads.Remove(this);
        allSquads.Remove(this);
        if (faction.Alive() is { } side)
        {
            side.activeSquads.Remove(this);
            side.squads.Remove(this);
        }
        agents.Clear();
        activeAgents.Clear();
        coordinators.Clear();
        killListeners = [];
        clickReceiver = null;
        onEnemyKilled = null;
        onWipedOut = onDestroyed = onEmptied = onAgentsChanged = onStatsChanged = null;
        onAgentCreated = onAgentSpawned = onAgentRemoved = null;
        stateRoot.Clear();
    }
}
