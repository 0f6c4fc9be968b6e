namespace Varnhold.Skerrywar;

/// <summary>Sends a squad to a house, in which its soldiers go one by one as they come to the door.</summary>
public sealed class HouseVisit : SquadCoordinator
{
    /// <summary>Seconds that it takes to heal a soldier, or to find a new one.</summary>
    const float replenishTime = 2.2f;

    /// <summary>Between two who go in, in seconds; and how near to the door one has to be at least.</summary>
    const float interval = 0.2f, reach = 0.5f;

    SquadReplenishLocation? house;
    double nextCheckTime;

    /// <returns>False if the house has no room for it.</returns>
    public bool Begin(SquadReplenishLocation location)
    {
        if (!location.IsAvailable || playerSquad is not { CanTakeOrders: true } squad) return false;
        house = location;
        squad.patherSquad.SetTarget(location, drawRoute: true);
        AudioEventWrapper.PostEvent("UI/InGame/OrderReplenish");
        var time = replenishTime * squad.faction.island!.levelNode.difficultySettings.replenishTimeMultiplier;
        location.AssignSquad(squad, time, time);
        location.released += End;
        IslandGameplayManager.Instance.supplementSoldiersCount++;
        return true;
    }

    void End()
    {
        if (house is not null) house.released -= End;
        house = null;
    }

    protected override void OnAgentRemoved(Agent agent)
    {
        if (house is not { } left || playerSquad is { hasActiveAgents: true }) return;
        End();
        left.CancelReplenish();
    }

    protected override void OnUpdate()
    {
        if (house is not { IsExiting: false } open || Time.Now <= nextCheckTime || open.OccupantCount >= squad!.activeAgents.Count) return;
        var (next, nearest) = ((Agent?)null, reach);
        foreach (var soldier in squad.activeAgents)
        {
            if (soldier.grounded.isActive && soldier.orderDistance < Math.Min(soldier.Radius, nearest)) (next, nearest) = (soldier, soldier.orderDistance);
        }
        if (next is null) return;
        next.GetOrAddComponent<ReplenishComponent>().BeginEntering(open);
        nextCheckTime = Time.Now + interval;
    }
}
