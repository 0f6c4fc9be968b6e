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
}
