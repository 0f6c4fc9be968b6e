namespace Varnhold.Skerrywar;

/// <summary>Leads a squad of raiders from house to house to set them on fire, for as long as one stands.</summary>
public sealed class VikingPatherSquad : SquadCoordinatorAgentTracker<Arsonist>
{
    enum State { Waiting = 0, HouseBurning = 1 }

    /// <summary>Seconds between two decisions.</summary>
    const float pause = 0.3f;

    /// <summary>A difference in height that counts as another level, and a distance to an edge that is too small.</summary>
    const float step = 0.2f, edgeReach = 0.2f;

    /// <summary>Raiders within this distance keep pace with each other.</summary>
    const float neighbourhood = 0.5f;

    /// <summary>One of so many raiders carries a torch.</summary>
    const int torchbearers = 3;

    [NotCloned] public House? targetHouse;

    /// <summary>Whether there is nothing left to burn.</summary>
    public bool settled { get; private set; }

    State state => targetHouse.IsAlive() ? State.HouseBurning : State.Waiting;

    /// <summary>Whether the squad is led to houses. Otherwise its raiders look for the defenders.</summary>
    public bool WantsControl => !settled;

    Island? island => squad!.faction.island;

    protected override void OnTracked(Arsonist arsonist)
    {
        arsonist.patherSquad = this;
        arsonist.isTorchbearer = tracked.Count % torchbearers == 0 && arsonist.GetAgent()!.brain is Swordsman;
    }

    protected override void OnStart()
    {
        if (island is { village.housesLeft: > 0 }) StartRoutine(BurnHouses());
        else settled = true;
    }

    IEnumerator BurnHouses()
    {
        yield return Wait.Seconds(pause);
        StartRoutine(KeepPace());
        while (!squad!.GetNavPos().hasIsland && !AnybodyWorries()) yield return Wait.Seconds(pause);
        while (island is { village.housesLeft: > 0 })
        {
            targetHouse = ChooseHouse();
            while (targetHouse.Alive() is { IsCollapsed: false }) yield return null;
            targetHouse = null;
            yield return Wait.Seconds(pause);
        }
        yield return Wait.Seconds(pause);
        settled = true;
    }

    bool AnybodyWorries()
    {
        foreach (var agent in squad!.activeAgents)
            if (agent.worry.valid) return true;
        return false;
    }

    /// <summary>Chooses a house: a near one, rather than one behind the defenders.</summary>
    House? ChooseHouse()
    {
        var (place, cheapest, choice) = (squad!.GetNavPos(), float.MaxValue, (House?)null);
        foreach (var house in island!.village.houses)
        {
            if (house.IsCollapsed) continue;
            var cost = house.distanceField.SampleDistance(place) * Chance.Main.Float(0.7f, 1);
            if (IsBlocked(house, place)) cost = 2 * cost + 2;
            if (cost < cheapest) (cheapest, choice) = (cost, house);
        }
        return choice;
    }

    /// <summary>Whether a defender stands on the way to a house.</summary>
    bool IsBlocked(House house, NavPos place)
    {
        house.distanceField.Sample(place, out var way, out var distance);
        if (squad!.faction.enemy.FlowField is not { } defenders || Vector3.Dot(way, defenders.GetDirection(place)) < 0) return false;
        return defenders.GetData(place).agent is { navPos.isValid: true } defender
            && house.distanceField.SampleDistance(defender.navPos) <= distance;
    }

    /// <summary>The direction and length of the way from a place to the house. It ends a throw away from the house.</summary>
    public void SampleOrder(NavPos place, out Vector3 direction, out float distance)
    {
        (direction, distance) = (Vector3.Zero, 0);
        if (state == State.Waiting)
        {
            distance = Math.Clamp(1 - place.edgeDistance / edgeReach, 0, 1);
            direction = place.edgeVector.ClampMagnitude(distance);
        }
        else if (place.hasIsland)
        {
            targetHouse!.distanceField.Sample(place, out direction, out distance);
            distance = Math.Max(0, distance - Math.Clamp(1 - Math.Abs(place.position.Y - targetHouse.navPos.position.Y) / step, 0, 1));
            direction = direction.ClampMagnitude(distance);
        }
    }

    /// <summary>Keeps the squad together: raiders ahead of their neighbours slow down, those behind hurry.</summary>
    IEnumerator KeepPace()
    {
        while (true)
        {
            foreach (var arsonist in tracked) arsonist.speedFactor = PaceOf(arsonist.GetAgent()!);
            yield return null;
        }
    }

    float PaceOf(Agent agent)
    {
        var (sum, count) = (0f, 0);
        foreach (var other in squad!.activeAgents)
        {
            if (other == agent || !other.navPos.hasIsland || Math.Abs(other.orderDistance - agent.orderDistance) > neighbourhood) continue;
            if (Vector3.DistanceSquared(other.worldPosition, agent.worldPosition) > neighbourhood * neighbourhood) continue;
            sum += other.orderDistance;
            count++;
        }
        return count == 0 ? 1 : VectorUtility.Remap(agent.orderDistance - sum / count, -1, 1, 0.8f, 1.2f);
    }
}
