using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Battles from the landing of the squads to the way to the next island.</summary>
public sealed class BattleFlowTests
{
    [Fact]
    public void A_won_island_leads_to_the_next_one_and_a_lost_one_to_itself()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: true);
        var manager = IslandGameplayManager.Instance;
        var first = manager.currentIsland.Target!;
        Scenes.First<Marauders>()!.StopRoutines();
        foreach (var squad in manager.squadSelector.squads.ToList())
            foreach (var soldier in squad.agents.ToList()) soldier.Despawn();
        play.WaitFor(() => manager.endOfLevel.Result == LevelResult.Wiped);
        play.Until(() => !Voyage.isOver);
        Assert.Equal((1, 0), (first.levelNode.levelState.playCount, Voyage.NextLevel()));
        play.Until(() => Voyage.isOver, seconds: 20_000, frame: 0.2);
        play.Until(() => manager.islandStateTree.battleState.IsActive);
        Assert.Same(first, manager.currentIsland.Target);

        Scenes.First<Marauders>()!.StopRoutines();
        first.raid.LastWaveLanded = true;
        play.WaitFor(() => manager.endOfLevel.Result == LevelResult.Won);
        play.Until(() => !Voyage.isOver);
        play.Until(() => Voyage.isOver, seconds: 20_000, frame: 0.2);
        Assert.Equal(2, manager.currentIsland.Target!.levelNode.index);
    }
}
