namespace Varnhold.Skerrywar;

/// <summary>Sends a raider to the nearest enemy, as long as there is any.</summary>
public sealed class KillAllEnemies : AgentComponent, IAgentOrder
{
    Agent agent => GetAgent()!;

    public bool WantsControl => GetAgent() is { faction.enemy.agents.Count: > 0 };

    public void SampleOrder(NavPos place, out Vector3 direction, out float distance)
    {
        (direction, distance) = (agent.flowDirection, agent.flowDistance);
        if (place == agent.navPos) return;    // the agent itself has just looked from here
        var data = TriFlow.Data.empty;
        agent.faction.enemy.FlowField?.Sample(place, ref distance, ref direction, ref data);
    }

    public void ApplyWalk() => agent.heading += agent.orderDirection;

    public void ApplyOrder()
    {
        ApplyWalk();
        agent.SetLook(agent.navPos.transform!.TransformDirection(agent.heading), speed: 720, threshold: 20);
    }
}
