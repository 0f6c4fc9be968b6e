namespace Varnhold.Skerrywar;

/// <summary>Keeps a raider on the deck of his ship, and sends him ashore from its bow once the ship has landed.</summary>
public sealed class Pirate : AgentComponent, IAgentOrder, IBrainAction, IAttackResponder
{
    /// <summary>How far from the bow the raider waits, and how far he steps from there.</summary>
    const float fromBow = 0.2f, stepAshore = 0.3f;

    /// <summary>How quickly raiders at sea gather in the middle of the deck: the share of their way there in each frame.</summary>
    const float drift = 0.01f;

    /// <summary>A raider nearer to his place than this has arrived.</summary>
    const float arrival = 0.01f;

    [NotCloned] public Longship? longship;

    public event Action? Disembarked;

    Agent agent => GetAgent()!;

    public bool WantsControl => longship.IsAlive();

    public void Board(Longship ship)
    {
        longship = ship;
        ship.AddPassenger(agent);
        agent.body.hopState.AddUpdate(CheckOnIsland);
        agent.grounded.onEnter += CheckOnIsland;    // who leaps or is thrown belongs to the ship until he stands ashore
        agent.brain.ChooseOrder(anew: true);    // enemies who are there already have made him choose another order
    }

    public void ApplyWalk() => agent.heading += agent.orderDirection;

    /// <summary>Turns the raider towards the land, and away from the rail.</summary>
    public void ApplyOrder()
    {
        ApplyWalk();
        var inwards = agent.navPos.transform!.TransformDirection(agent.navPos.edgeVector).Normalised();
        agent.SetLook(longship!.InlandDirection - 0.3f * inwards, speed: 720, threshold: 20);
    }

    public void SampleOrder(NavPos place, out Vector3 direction, out float distance)
    {
        if (longship is { landed: true })
        {
            direction = Vector3.UnitZ - 0.4f * place.edgeVector;
            distance = Math.Max(0, place.mesh!.bounds.Max.Z - place.position.Z - fromBow);
        }
        else (direction, distance) = ((agent.navPos.edgeVector - agent.navPos.position) * drift, 0);
    }

    public bool MaybeAct(Brain brain)
    {
        if (longship is not { landed: true } || agent.orderDistance >= arrival) return false;
        GoAshore();
        return true;
    }

    /// <summary>Takes the raider over the rail of a ship that lies on the beach.</summary>
    public void GoAshore()
    {
        if (longship.Alive() is not { } ship || !agent.navPos.isValid) return;
        var ashore = ship.GetLanding()!.spot;
        var overTheRail = agent.navPos.position - stepAshore * agent.navPos.edgeVector.Normalised();
        ashore.worldPosition = agent.navPos.transform!.TransformPoint(overTheRail);
        agent.navPos = ashore;
        Disembark();
    }

    void CheckOnIsland()
    {
        if (agent.navPos.hasIsland) Disembark();
    }

    void Disembark()
    {
        if (longship is not { } ship) return;
        longship = null;
        ship.RemovePassenger(agent);
        agent.grounded.onEnter -= CheckOnIsland;
        agent.body.hopState.RemoveUpdate(CheckOnIsland);
        agent.brain.RemoveAction(this);
        agent.brain.ChooseOrder();
        Disembarked?.Invoke();
    }

    public void ModifyAttack(ref Attack attack)
    {
        if (agent.grounded.isActive) longship.Alive()?.Shelter(agent, ref attack);
    }

    protected override void OnDestroy()
    {
        longship.Alive()?.RemovePassenger(agent);
        Disembarked = null;
    }
}
