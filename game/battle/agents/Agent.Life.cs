namespace Varnhold.Skerrywar;

// How an agent gets ready, enters play and leaves it.
public sealed partial class Agent
{
    /// <summary>Factor that makes the heroes' colours stand out.</summary>
    const float heroColorStrength = 1.5f;

    /// <summary>Seconds after which a dead agent is gone for good, whatever happened to it.</summary>
    const float longestDeath = 8;

    /// <summary>Gets the agent ready at a place. To be called once, by its squad.</summary>
    public void SetupAgent(NavPos at)
    {
        Object.SetParent(at.transform!.Object);
        worldPosition = at.worldPosition;
        Transform.LocalPosition = at.position;
        ticks = new(100);
        health = maxHealth;
        FindParts();
        color = faction.side == Faction.Side.English && squad is EnglishSquad { hero: { } hero }
            ? hero.color * heroColorStrength
            : faction.color;
        navPos = at;
        worry = new(this);
        BuildStates();
    }

    void FindParts()
    {
        body = Get<Body>()!;
        stun = Get<Stun>();
        ragdoller = Get<Ragdoller>();
        animator = Get<Animator>()!;
        spriteAnimator = GetBelow<SpriteAnimator>();
        groundBatch = groundSprite?.Get<BatchedSprite>();
        components = AllBelow<AgentComponent>(inactive: true);
        attackResponders = AllBelow<IAttackResponder>(inactive: true);
        treatResponders = AllBelow<ITreatResponder>(inactive: true);
        postAttackResponders = AllBelow<IPostAttack>(inactive: true);
        brain = GetBelow<Brain>(inactive: true)!;
    }

    void BuildStates()
    {
        var root = rootState;
        aliveAndGrounded = new("AliveAndGrounded", root);
        spawned = new("Spawned", root);
        exclusives = new("Exclusives", aliveAndGrounded);
        life = new("Life", root);
        dead = new("Dead", life, exclusive: true);
        alive = new("Alive", life, active: true, exclusive: true);
        navigation = new("Navigation", root, active: true);
        grounded = new("Grounded", navigation, active: true, exclusive: true);
        moveAnimate = new("MoveAnimate", root, active: true, exclusive: true);

        aliveAndGrounded.onVacant += () => exclusives.Activate();
        aliveAndGrounded.AddUpdate(ApplyHealthTint);
        grounded.onExit += ApplyHealthTint;
        grounded.onExit += () => navPos.Clear();
        foreach (var state in (AgentState[])[alive, grounded, spawned]) state.onActiveChanged += _ => RefreshAliveAndGrounded();
        if (groundSprite is not null)
        {
            grounded.onActiveChanged += on => groundSprite.Object.Active = on;
            aliveAndGrounded.onExit += ResetFlowData;
        }
        foreach (var part in AllBelow<IAgentSetup>()) part.Setup(this);
        UpdateVisuals();
        RefreshAliveAndGrounded();   // states that start active wait until the agent is in play
        grounded.onEnter += CheckGroundedNavPos;
        spawned.onActiveChanged += UpdateRegistration;
        dead.AddUpdate(DespawnIfDeadTooLong);
        aliveAndGrounded.onEnter += DespawnIfDead;
    }

    void RefreshAliveAndGrounded() => aliveAndGrounded.SetActive(alive.isActive && grounded.isActive && spawned.isActive);

    /// <summary>The shader reads from the blue of the colour how badly an agent is hurt.</summary>
    void ApplyHealthTint()
    {
        if (spriteAnimator is null) return;
        var tint = spriteAnimator.color;
        spriteAnimator.color = new(tint.R, tint.G, 1 - health / maxHealth, tint.A);
    }

    void ResetFlowData()
    {
        (flowDistance, flowDirection, flowData) = (0, Vector3.Zero, TriFlow.Data.empty);
        (orderDistance, orderDirection) = (0, Vector3.Zero);
    }

    void CheckGroundedNavPos()
    {
        if (!navPos.isValid) Log.Error($"Trying to set grounded state active without a valid nav pos! {Object.Path}");
    }

    void UpdateRegistration(bool isSpawned)
    {
        if (isSpawned)
        {
            rootState.RefreshVacancy();
            allAgents.Add(this);
            faction.agents.Add(this);
        }
        else
        {
            allAgents.Remove(this);
            faction.agents.Remove(this);
        }
    }

    void DespawnIfDeadTooLong()
    {
        if (aliveAndGrounded.isActive || dead.timeActive > longestDeath) Despawn();
    }

    void DespawnIfDead()
    {
        if (dead.isActive) Despawn();
    }

    /// <summary>Brings the agent into play.</summary>
    public void SpawnAgent() => spawned.Activate();

    /// <summary>Takes the agent out of the game.</summary>
    public void Despawn()
    {
        if (IsDestroyed) return;
        Despawning?.Invoke();
        DespawnedAt?.Invoke(Transform.Position);
        Object.Destroy();
    }

    /// <summary>Takes the agent out of play while it lives.</summary>
    public void LeaveSquad()
    {
        squad.OnAgentDied(this);
        Despawn();
    }

    protected override void OnDestroy()
    {
        rootState.Deactivate();
        stateRoot.Clear();
        squad.Alive()?.RemoveAgent(this);
        faction.Alive()?.agents.Remove(this);
        allAgents.Remove(this);
        flowData = TriFlow.Data.empty;
        worry = null!;
        (components, attackResponders, treatResponders, postAttackResponders) = ([], [], [], []);
        Despawning = null;
        DespawnedAt = null;
        DealingDamage = DamageDealt = null;
        SelectionChanged = null;
    }
}
