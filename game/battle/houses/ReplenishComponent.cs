using Varnhold.Skerrywar.Flag;

namespace Varnhold.Skerrywar;

/// <summary>
/// Lets a soldier walk through the door of a house, hides him while he is inside, and puts him back on the island when he is let out.
/// </summary>
public sealed class ReplenishComponent : AgentComponent
{
    /// <summary>How far behind the door the way of a soldier ends, and how near to that point he has arrived.</summary>
    const float depth = 0.2f, arrival = 0.03f;

    /// <summary>Distance before and behind the door over which a soldier turns from the door to the room.</summary>
    const float threshold = 0.1f;

    /// <summary>How far around the door soldiers come out, so that they don't stand on one spot.</summary>
    const float scatter = 0.2f;

    AgentState replenishing = null!, indoors = null!, entering = null!;
    FlagPole? flagPole;

    /// <summary>The house that the soldier walks to, or is in.</summary>
    SquadReplenishLocation? location;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        replenishing = new("Replenishing", agent.navigation, exclusive: true);
        indoors = new("Indoors", replenishing, exclusive: true);
        entering = new("Entering", replenishing, exclusive: true);
        flagPole = agent.GetBelow<FlagPole>(inactive: true);
        entering.onEnter += () => agent.navPos.Clear();
        entering.AddUpdate(WalkIn);
        indoors.onActiveChanged += inside =>
        {
            if (agent.alive.isActive) agent.Object.Active = !inside;
        };
        replenishing.onExit += () => location = null;
        agent.Despawning += LeaveForGood;
        agent.dead.onEnter += () =>
        {
            if (replenishing.isActive) agent.Get<Death>()!.Die();
        };
    }

    void LeaveForGood()
    {
        var left = location.Alive();
        location = null;
        left?.AgentRemoved(agent);
    }

    public void BeginEntering(SquadReplenishLocation house)
    {
        location = house;
        entering.Activate();
    }

    /// <summary>Lets a soldier begin inside the house.</summary>
    public void BeginIndoors() => indoors.Activate();

    void WalkIn()
    {
        if (location.Alive() is not { } house) return;
        var (door, inwards) = (house.entrance.Position, house.entrance.Forward);
        var room = door + depth * inwards;
        var before = Vector3.Dot(inwards, door - Transform.Position);
        var target = Maths.Lerp(door, room, VectorUtility.Remap(before, threshold, -threshold, 0, 1));
        Transform.Position = Maths.MoveTowards(Transform.Position, target, agent.speed * Time.Delta);
        if (Vector3.DistanceSquared(Transform.Position, room) >= arrival * arrival) return;
        flagPole.Alive()?.PlantAt(house.flag);
        indoors.Activate();
        agent.HealToFull();
        house.AgentArrived(this);
    }

    /// <summary>Puts the soldier before the door.</summary>
    public void Leave(SquadReplenishLocation house)
    {
        var place = house.navPos;
        place.worldPosition += scatter * (house.entrance.Forward + Chance.Main.InUnitSphere());
        agent.navPos = place;
        Transform.Position = house.entrance.Position;
        agent.grounded.Activate();
        flagPole.Alive()?.ReturnToCarrier();
    }
}
