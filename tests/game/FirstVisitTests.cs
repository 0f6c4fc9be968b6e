using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class FirstVisitTests
{
    [Fact]
    public void A_first_victory_in_a_chapter_counts_as_a_first_visit()
    {
        using var play = Play.OnIsland(0);
        AllScenes.hasPlayer = true;    // who stays on the chart
        var manager = IslandGameplayManager.Instance;
        manager.endOfLevel.ReportWon();
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        manager.levelLeaver.ContinueAfterLevel();
        play.WaitForChart();
        var stats = Profile.campaign!.stats;
        Assert.Equal((1, 1, 1), (stats.islandsDefended, stats.uniqueIslandsDefended, stats.uniqueIslandsVisited));
    }
}
