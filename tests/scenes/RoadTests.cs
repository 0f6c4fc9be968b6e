using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Screens and islands come and go as often as the player likes.</summary>
public sealed class RoadTests
{
    [Fact]
    public void A_battle_can_be_begun_anew_and_left_for_the_next_island()
    {
        using var play = Play.OnIsland(level: 1);
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        manager.levelLeaver.RestartLevel();
        manager.levelLeaver.QuitToMap();    // too late: he is on the way already
        play.Until(() => FogVeil.Instance.isClosed);
        play.Until(() => FogVeil.amount == 0, seconds: 200, frame: 0.05);
        play.Frames(2);
        Assert.Same(island, manager.currentIsland.Target);
        Assert.True(manager.islandStateTree.battleState.IsActive);
        Assert.Equal(3, manager.squadSelector.squads.Count);

        manager.levelLeaver.QuitToMap();
        play.Until(() => !Voyage.isOver);
        play.Until(() => Voyage.isOver, seconds: 20_000, frame: 0.2);
        Assert.Equal(3, manager.currentIsland.Target!.levelNode.index);
        Assert.Equal(3, manager.squadSelector.squads.Count);
        Assert.False(island.Object.Active);
    }

    [Fact]
    public void The_title_can_be_opened_again()
    {
        using var play = Play.OnIsland(level: 0);
        Scenes.Load(StartScene.Name, alone: true);
        play.Frames(30);
        Assert.Single(Scenes.Every<Varnhold.Skerrywar.Stack>());
        Assert.NotNull(Scenes.First<TitleView>());
    }
}
