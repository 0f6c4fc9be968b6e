using Varnhold.Skerrywar;

namespace Tests.UI;

/// <summary>The end of a battle, for people to look at: <c>artifacts/result/….png</c>.</summary>
[Trait("Category", "Pictures")]
public sealed class ResultPictures
{
    [Theory]
    [InlineData(LevelResult.Won, 2160, 1080)]
    [InlineData(LevelResult.Wiped, 1024, 768)]
    [InlineData(LevelResult.Fled, 1280, 720)]
    public void The_card(LevelResult result, int width, int height)
    {
        using var play = Play.OnIsland(2);
        var manager = IslandGameplayManager.Instance;
        Screen.SetSize(width, height);
        var island = manager.currentIsland.Target!;
        island.enemyGold = 38;
        island.levelNode.levelState.item = new(HeroUpgrades.Find(HeroUpgradeTypeEnum.Item, 3)!);
        island.levelNode.levelState.heroId = ((EnglishSquad)manager.squadSelector.squads[1]).hero!.id;
        manager.endOfLevel.OnSetup(island);
        foreach (var soldier in manager.squadSelector.squads[0].agents.ToList()) soldier.Despawn();
        if (result == LevelResult.Won) manager.endOfLevel.ReportWon();
        else if (result == LevelResult.Wiped) manager.endOfLevel.ReportWiped();
        else manager.endOfLevel.ReportFled();
        play.WaitFor(() => manager.endOfLevel.Result == result);
        play.Seconds(0.3);
        play.Save($"result/{result}-00");
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        for (var second = 1; second <= 18; second++)
        {
            play.Seconds(1);
            play.Save($"result/{result}-{second:00}");
        }
    }
}
