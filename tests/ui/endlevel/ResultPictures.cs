using Varnhold.Skerrywar;

namespace Tests.UI;

/// <summary>The end of a battle, for people to look at: <c>artifacts/result-….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class ResultPictures
{
    [Theory]
    [InlineData(true, 2160, 1080)]
    [InlineData(false, 1024, 768)]
    public void The_card(bool isWon, int width, int height)
    {
        using var play = Play.OnIsland(0);
        var manager = IslandGameplayManager.Instance;
        Screen.SetSize(width, height);
        manager.squadSelector.SelectIndex(1);
        play.Seconds(0.5);
        play.Save($"result-{isWon}-battle");
        manager.currentIsland.Target!.enemyGold = 38;
        foreach (var soldier in manager.squadSelector.squads[0].agents.ToList()) soldier.Despawn();
        if (isWon) manager.endOfLevel.ReportWon();
        else manager.endOfLevel.ReportWiped();
        play.WaitFor(() => manager.endOfLevel.Result != LevelResult.None);
        play.Seconds(0.3);
        play.Save($"result-{isWon}-00");
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        for (var second = 1; second <= 11; second += 2)
        {
            play.Seconds(2);
            play.Save($"result-{isWon}-{second:00}");
        }
    }
}
