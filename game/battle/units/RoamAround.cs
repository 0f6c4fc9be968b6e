namespace Varnhold.Skerrywar;

/// <summary>Lets a raider walk from one spot of the island to another, by chance, as long as there are enemies.</summary>
public sealed class RoamAround : AgentComponent, IAgentOrder
{
    /// <summary>An agent that moves slower than this, in units a second, stands.</summary>
    const float walkingPace = 0.1f;

    /// <summary>Seconds of standing after which the agent goes elsewhere.</summary>
    const float patience = 2;

    /// <summary>An agent this near to its spot has arrived.</summary>
    const float arrival = 0.5f;

    NavSpot? targetSpot;
    double lastMovingTime;

    Agent agent => GetAgent()!;

    public bool WantsControl => agent.faction.enemy.agents.Count > 0;

    protected override void Setup() => agent.rootState.AddUpdate(Tick);

    void Tick()
    {
        if (!targetSpot.IsAlive()) PickSpot();
        if (agent.body.velocity.Length() > walkingPace) lastMovingTime = Time.Now;
        else if (Time.Now > lastMovingTime + patience) PickSpot();
    }

    void PickSpot()
    {
        lastMovingTime = Time.Now;   // the agent gets as long to set off
        var spots = agent.faction.island!.navSpotter.spots;
        targetSpot = spots.Count > 0 ? spots[Chance.Main.Int(spots.Count)] : null;
    }

    public void ApplyWalk() => agent.heading += agent.orderDirection;

    public void ApplyOrder()
    {
        ApplyWalk();
        agent.SetLook(agent.navPos.transform!.TransformDirection(agent.heading), speed: 720, threshold: 20);
    }

    public void SampleOrder(NavPos place, out Vector3 direction, out float distance)
    {
        (direction, distance) = (Vector3.Zero, 0);
        if (targetSpot.Alive() is not { } spot) return;
        spot.distanceField.Sample(place, out direction, out distance);
        distance -= arrival;
        if (direction.LengthSquared() > distance * distance) direction = direction.Normalised() * distance;
    }
}
