using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>A new player's first battle, in which one squad has to do.</summary>
public sealed class FirstBattleTests
{
    [Fact]
    public void One_squad_holds_the_first_island_even_without_an_order()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: true);
        var battle = IslandGameplayManager.Instance;
        var island = battle.currentIsland.Target!;
        Assert.Single(island.playerFaction.squads);
        Assert.InRange(island.raid.TotalBountyWeight, 8, 16);    // easy, but not harmless
        play.Until(() => battle.endOfLevel.resultReported, seconds: 600, frame: 0.05);
        play.WaitFor(() => battle.endOfLevel.Result != LevelResult.None);
        Assert.Equal(LevelResult.Won, battle.endOfLevel.Result);
        var landings = island.raid.waves.SelectMany(static wave => wave.landings);
        Assert.All(landings.SelectMany(static landing => landing.loads),
            static load => Assert.Contains(load.kindType, Profile.campaign!.vikingsSeen));
    }

    [Fact]
    public void Nobody_stays_behind_where_two_ways_are_equally_long()
    {
        using var play = Play.OnIsland(level: 0);
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        var squad = (EnglishSquad)island.playerFaction.squads[0];
        var meadow = new Vector3(3, 1.9f, 1);
        SquadOrders.OrderMove(squad, island.navSpotter.spots.MinBy(spot => Vector3.Distance(spot.Transform.Position, meadow))!);
        squad.agents[^1].navPos = new(island.navigationMesh, new(-2.46f, 0, 0.12f), isWorldPoint: true, heightWeight: 1);
        play.Frames(10);
        play.Until(() => squad.agents.TrueForAll(static soldier => soldier.orderDistance < 0.3f));
    }
}
