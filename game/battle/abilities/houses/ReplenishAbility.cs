namespace Varnhold.Skerrywar;

/// <summary>Sends the squad into a house, one soldier after the other. It comes out with all its soldiers, healed.</summary>
public sealed class ReplenishAbility : HouseTargetableAbility
{
    static readonly AudioEventReference orderSound = "UI/InGame/OrderReplenish";

    /// <summary>Seconds between two soldiers who go in.</summary>
    const float interval = 0.2f;

    /// <summary>How easily soldiers of other squads push those aside who wait at the door, as a factor.</summary>
    const float yieldAtDoor = 0.2f;

    /// <summary>Seconds that it takes to heal a soldier, or to find a new one.</summary>
    public float replenishTime = 2.2f;

    double nextCheckTime;

    protected override void Initialise()
    {
        base.Initialise();
        activeState.AddUpdate(UpdateReplenish);
        replenishTime *= island.levelNode.difficultySettings.replenishTimeMultiplier;
        squad.onAgentRemoved += OnMemberLost;
    }

    protected internal override void UseOnHouse(SquadReplenishLocation location)
    {
        targetLocation = location;
        squad.patherSquad.SetTarget(location, drawRoute: true);
        AudioEventWrapper.PostEvent(orderSound);
        location.AssignSquad(squad, replenishTime, replenishTime);
        location.released += OnReplenishDone;
        Use();
    }

    /// <summary>Lets soldiers in who stand before the door.</summary>
    void UpdateReplenish()
    {
        if (targetLocation is not { IsExiting: false } house) return;
        foreach (var soldier in squad.activeAgents)
            if (!house.ContainsAgent(soldier)) soldier.friendlyYield *= yieldAtDoor;
        if (Time.Now <= nextCheckTime) return;
        if (house.OccupantCount >= squad.activeAgents.Count) return;
        var (next, nearest) = ((Agent?)null, 0.5f);
        foreach (var soldier in squad.activeAgents)
            if (soldier.grounded.isActive && soldier.orderDistance < Math.Min(soldier.Radius, nearest))
                (next, nearest) = (soldier, soldier.orderDistance);
        if (next is null) return;
        next.GetOrAddComponent<ReplenishComponent>().BeginEntering(house);
        nextCheckTime = Time.Now + interval;
    }

    void OnReplenishDone()
    {
        ForgetLocation();
        Finish();
    }

    void ForgetLocation()
    {
        if (targetLocation is not null) targetLocation.released -= OnReplenishDone;
        targetLocation = null;
    }

    void OnMemberLost(Agent soldier)
    {
        if (targetLocation is not { } house || squad.hasActiveAgents) return;
        ForgetLocation();
        house.CancelReplenish();
    }

    public override void OnLevelEnd()
    {
        base.OnLevelEnd();
        if (!IsActive || targetLocation is not { } house) return;
        house.ReleaseNow();
        if (squad.HeroAgent is { } hero && !house.ContainsAgent(hero)) SquadOrders.Stop(squad);
    }
}
