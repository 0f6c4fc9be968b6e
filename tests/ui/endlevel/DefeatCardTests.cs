using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A player who has lost an island sees why.</summary>
public sealed class DefeatCardTests
{
    [Fact]
    public void The_last_house_comes_down_and_the_card_counts_the_losses()
    {
        using var play = Play.OnIsland(level: 1, hasRaiders: true);
        var manager = IslandGameplayManager.Instance;
        var houses = manager.currentIsland.Target!.village.houses;
        ((EnglishSquad)manager.squadSelector.squads[0]).HeroAgent!.LeaveSquad();    // his soldiers live on
        var ruins = 0;
        foreach (var house in houses)
        {
            house.onDone += () => ruins++;
            house.fire = 2;
            house.TorchThrown(house);
            if (house != houses[0]) house.TorchLanded(house);
        }
        // The battle is lost as soon as the last torch has left the hand
        play.WaitFor(() => manager.endOfLevel.Result == LevelResult.Wiped);
        houses[0].TorchLanded(houses[0]);
        play.Until(() => ruins == houses.Count, seconds: 120, frame: 0.1);

        play.Until(() => manager.islandStateTree.resultButtonsState.IsActive);
        var lines = Scenes.Every<StarInfoPoolItem>().Where(static line => line.Object.ActiveInScene).ToList();
        Assert.Equal([("Island lost", true), ("Heroes fallen: 1", true), ($"Houses burnt: {houses.Count}", true)],
            lines.Select(static line => (line.m_content.Value, line.cross.Active)));
        Assert.Equal("The last house burnt down.", Scenes.First<DefeatCardUI>()!.reason.Value);
    }

    [Fact]
    public void Whoever_sails_away_after_a_defeat_does_not_read_how_that_came_about()
    {
        using var play = Play.OnIsland(level: 1);
        var manager = IslandGameplayManager.Instance;
        manager.endOfLevel.ReportWiped();
        play.WaitFor(() => manager.islandStateTree.resultButtonsState.IsActive);
        Assert.NotEqual("", Scenes.First<DefeatCardUI>()!.reason.Value);
        manager.levelLeaver.RestartLevel();
        play.WaitForBattle();
        manager.endOfLevel.ReportFled();
        play.WaitFor(() => manager.islandStateTree.resultButtonsState.IsActive);
        Assert.Equal("", Scenes.First<DefeatCardUI>()!.reason.Value);
    }

    [Fact]
    public void A_squad_that_was_chosen_at_the_last_moment_leaves_no_banner_behind_the_card()
    {
        using var play = Play.OnIsland(level: 1);
        var manager = IslandGameplayManager.Instance;
        manager.endOfLevel.ReportWiped();
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        play.Frames(5);
        Assert.True(manager.squadSelector.SelectIndex(0));
        play.Until(() => manager.islandStateTree.resultButtonsState.IsActive);
        Assert.Null(manager.squadSelector.selected);
    }
}
