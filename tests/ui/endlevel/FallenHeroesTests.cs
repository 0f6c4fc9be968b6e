using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A victory shows who fell for it.</summary>
public sealed class FallenHeroesTests
{
    [Fact]
    public void They_are_seen_also_after_a_battle_whose_end_was_cut_short()
    {
        using var play = Play.OnIsland(level: 1);
        var manager = IslandGameplayManager.Instance;
        var page = Scenes.Every<EndLevelHeroLineup>(inactive: true).Single(static lineup => lineup.Name == "Fallen");
        for (var battle = 0; battle < 2; battle++)
        {
            Assert.False(page.Object.Active);
            foreach (var soldier in manager.squadSelector.squads[0].agents.ToList()) soldier.Despawn();
            manager.endOfLevel.ReportWon();
            play.WaitFor(() => page.Object.ActiveInScene);
            play.Seconds(0.5);
            Assert.Equal(1, page.Get<CanvasGroup>()!.Alpha);
            manager.levelLeaver.ContinueAfterLevel();
            play.Until(static () => !ChartRoad.hasLanded);
            play.WaitForBattle();
        }
    }
}
