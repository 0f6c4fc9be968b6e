namespace Varnhold.Skerrywar;

/// <summary>Decides what an agent does, and lets the enemy's flow field know of it.</summary>
/// <remarks>
/// While the brain is in charge, one of the agent's orders leads the way. An action that has a state below <see cref="actingState"/> takes
/// over by activating it, and gives back by leaving it.
/// </remarks>
public abstract class Brain : AgentComponent, IFlowEntity
{
    /// <summary>The order of an agent that has nothing to do.</summary>
    sealed class IdleOrder : IAgentOrder
    {
        public bool WantsControl => true;

        public void ApplyOrder() { }

        public void ApplyWalk() { }

        public void SampleOrder(NavPos place, out Vector3 direction, out float distance) => (direction, distance) = (Vector3.Zero, 0);
    }

    static readonly IdleOrder idleOrder = new();

    protected List<IBrainAction> actions { get; private set; } = [];

    /// <summary>The agent's orders. The first one that wants to leads the way; the last one always wants to.</summary>
    protected List<IAgentOrder> orders { get; private set; } = [];

    public IAgentOrder currentOrder { get; private set; } = idleOrder;

    /// <summary>Active while the brain decides.</summary>
    public AgentState brainState { get; private set; } = null!;

    /// <summary>Active while an action has taken over.</summary>
    public AgentState actingState { get; private set; } = null!;

    /// <summary>Active while the enemy's flow field leads to this agent.</summary>
    public AgentState triFlowState { get; private set; } = null!;

    protected Agent agent => GetAgent()!;

    protected override void Setup()
    {
        var exclusives = agent.exclusives;
        brainState = new("Brain", exclusives, active: true, exclusive: true);
        actingState = new("Acting", exclusives, exclusive: true);
        orders = [.. agent.AllBelow<IAgentOrder>(inactive: true), idleOrder];
        actions = agent.AllBelow<IBrainAction>(inactive: true);
        exclusives.onVacant += () => brainState.Activate();
        actingState.onVacant += () => brainState.Activate();
        brainState.AddUpdate(ChooseOrder);
        triFlowState = new("TriFlow", agent.aliveAndGrounded, active: true);
        triFlowState.AddUpdate(SubmitFlowData);
        agent.aliveAndGrounded.onEnter += () => triFlowState.Activate();
        ChooseOrder();
    }

    protected override void OnStart()
    {
        if (agent.Get<EnglishPatherAgent>() is { } pather) pather.targetChanged += OnPathTarget;
    }

    /// <summary>The player sends the squad elsewhere.</summary>
    protected virtual void OnPathTarget(IPathTarget? target) { }

    /// <summary>Chooses the order that leads the way. An order leads for as long as it wants.</summary>
    public void ChooseOrder() => ChooseOrder(anew: false);

    /// <param name="anew">Whether to choose even if the present order still leads the way.</param>
    public void ChooseOrder(bool anew)
    {
        if (!anew && currentOrder != idleOrder && CanLead(currentOrder)) return;
        var next = 0;
        while (!CanLead(orders[next])) next++;
        currentOrder = orders[next];
    }

    static bool CanLead(IAgentOrder order) => order.IsAlive() && order.WantsControl;

    /// <summary>Offers each action the chance to take over, until one does.</summary>
    public bool TryActions()
    {
        for (var i = 0; i < actions.Count; i++)    // some take themselves off the list
            if (actions[i].MaybeAct(this)) return true;
        return false;
    }

    /// <summary>Removes an action, for one that is done only once.</summary>
    public void RemoveAction(IBrainAction action) => actions.Remove(action);

    public TriFlow.Data GetFlowData() => new(this, agent.navPos, agent.untargetable, hittable: true, distance: 0, amount: 1);

    void SubmitFlowData()
    {
        if (agent.navPos.hasIsland) agent.faction.flow.AddPending(GetFlowData());
    }

    /// <summary>An enemy to whom this agent has been led is near.</summary>
    public virtual void Threaten(Agent agent) { }

    protected override void OnDestroy()
    {
        (actions, orders) = ([], []);
        currentOrder = idleOrder;
    }
}
