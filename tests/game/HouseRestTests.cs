using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Squads rest in houses, and come out of them as strong as they were.</summary>
public sealed class HouseRestTests(OpenedIsland island) : IClassFixture<OpenedIsland>
{
    readonly Play play = island.play;

    static Island Island => IslandGameplayManager.Instance.currentIsland.Target!;

    static EnglishSquad Squad(int number) => (EnglishSquad)Island.playerFaction.squads[number];

    static SquadReplenishLocation House(int number) => Island.village.houses[number].Get<SquadReplenishLocation>()!;

    /// <summary>Sends a squad to a house, as when it has lost soldiers.</summary>
    static void Refill(EnglishSquad squad, SquadReplenishLocation house)
    {
        if (squad.agents.Count == squad.SquadSize) squad.agents[^1].LeaveSquad();
        squad.upgradeManager.FindUpgrade<ReplenishAbility>()!.UseOnHouse(house);
    }

    [Fact]
    public void A_squad_that_has_lost_people_gets_new_ones()
    {
        var (squad, house) = (Squad(0), House(0));
        foreach (var soldier in squad.agents.Skip(4).ToList()) soldier.LeaveSquad();
        squad.agents[1].health = 0.1f;
        Refill(squad, house);
        Assert.False(house.IsAvailable);
        play.Until(() => house.OccupantCount == 4, seconds: 60);
        Assert.All(squad.agents, static soldier => Assert.False(soldier.Object.Active));
        Artifact("rest-inside");
        play.Until(() => house.IsExiting, seconds: 60);
        play.Until(() => house.IsAvailable);
        Assert.Equal(squad.SquadSize, squad.activeAgents.Count);
        play.Seconds(2);
        Assert.All(squad.agents, static soldier => Assert.True(soldier is { Object.Active: true, navPos.isValid: true }
            && soldier.health > 0.9f * soldier.maxHealth));
        Artifact("rest-after");
    }

    void Artifact(string name)
    {
        Screen.SetSize(1280, 720);
        play.Frames(2);
        play.Save(name);
        Screen.SetSize(320, 180);
    }

    [Fact]
    public void An_order_calls_a_squad_out_again_and_a_fire_drives_it_out()
    {
        var (squad, house) = (Squad(1), House(1));
        Refill(squad, house);
        play.Until(() => house.OccupantCount > 5, seconds: 60);
        var elsewhere = Island.navSpotter.spots.First(spot => !spot.HasController() && spot.GetDistanceFrom(house.navPos) > 2);
        squad.navSpotController.MoveTo(elsewhere, drawRoute: true);
        play.Until(() => house.IsAvailable);
        Assert.Same(elsewhere, squad.navSpotController.NavSpot);
        Assert.All(squad.agents, static soldier => Assert.True(soldier.Object.Active));

        play.Seconds(3);
        Refill(squad, house);
        play.Until(() => house.OccupantCount > 5, seconds: 60);
        var before = squad.agents.Count - house.OccupantCount;
        house.house.Done();
        play.Until(() => house.OccupantCount == 0);
        Assert.Equal(before + 3, squad.activeAgents.Count);
    }

    [Fact]
    public void Walls_keep_blasts_from_a_squad_that_rests()
    {
        var (squad, house, thrower) = (Squad(0), House(0), Squad(1).HeroAgent!);
        Refill(squad, house);
        play.Until(() => house.OccupantCount == squad.agents.Count, seconds: 60);
        var health = squad.agents.Select(static soldier => soldier.health).ToList();
        AreaBlast.ExplodeAtNavPos(house.navPos, Vector3.UnitY, Blasts.firePot[1], thrower.Object, thrower);
        play.Frames(5);
        Assert.Equal(health, squad.agents.Select(static soldier => soldier.health));
        Assert.All(squad.agents, static soldier => Assert.False(soldier.ragdoller!.ragdollState.isActive));
        play.Until(() => house.IsAvailable, seconds: 60);
    }
}
