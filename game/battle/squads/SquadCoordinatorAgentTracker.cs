namespace Varnhold.Skerrywar;

/// <summary>A coordinator that knows the T of each agent.</summary>
public abstract class SquadCoordinatorAgentTracker<T> : SquadCoordinator where T : AgentComponent, new()
{
    /// <summary>Whether agents without a T get one.</summary>
    protected bool addMissing;

    /// <summary>The T of each agent, in the order of the agents.</summary>
    public List<T> tracked { get; } = [];

    public override void Init(Squad squad)
    {
        base.Init(squad);
        foreach (var agent in squad.agents) Track(agent);
    }

    protected override void OnAgentAdded(Agent agent) => Track(agent);

    protected override void OnAgentRemoved(Agent agent)
    {
        if (agent.GetBelow<T>(inactive: true) is not { } component) return;
        tracked.Remove(component);
        OnUntracked(component);
    }

    void Track(Agent agent)
    {
        var component = addMissing ? agent.GetOrAddComponent<T>() : agent.GetBelow<T>(inactive: true);
        if (component is null || tracked.Contains(component)) return;
        tracked.Add(component);
        OnTracked(component);
    }

    protected virtual void OnTracked(T component) { }

    protected virtual void OnUntracked(T component) { }

    /// <summary>Calls something on the T of every agent.</summary>
    public void Broadcast(Action<T> call)
    {
        foreach (var component in tracked) call(component);
    }

    protected override void OnDestroy() => tracked.Clear();
}
