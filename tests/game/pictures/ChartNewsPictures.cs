using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;
using Varnhold.Skerrywar.UI;

namespace Tests.Game;

/// <summary>Pictures of what is new on the chart, for the eye.</summary>
[Trait("Category", "Pictures")]
public sealed class ChartNewsPictures
{
    static Campaign Campaign => CampaignManager.Instance.GetCampaign()!;

    [Fact]
    public void The_raiders_advance()
    {
        using var play = VoyagePictures.Begin("1280x640", "5");
        play.Save("chart-news/0");
        foreach (var level in Campaign.levels) level.levelState.unlocked = level.index < 16;
        Campaign.CountStepsFromUnlock();
        foreach (var front in (int[])[3, 4])
        {
            Campaign.save.vikingFrontierPosition = front;
            Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
            play.WaitFor(static () => FogVeil.amount == 0);
            if (front == 3)
            {
                play.Seconds(9);
                continue;
            }
            for (var i = 1; i < 9; i++)
            {
                play.Save($"chart-news/{i}");
                play.Seconds(0.7);
            }
        }
    }

    [Fact]
    public void What_the_map_is_made_of()
    {
        using var play = VoyagePictures.Begin("1280x640", "5");
        var view = new SceneObject("Map", Place.All()) { new CampaignGraphDebugger() };
        CampaignMapUI.instance.Object.Add(view);
        DebugLines.Visible = true;
        foreach (var property in (GraphNodeProperty[])[GraphNodeProperty.Type, GraphNodeProperty.Difficulty])
        {
            CampaignGraphDebugger.gizmoType = property;
            play.Frames(3);
            play.Save($"chart-news/map-{property}");
        }
        view.Destroy();
        DebugLines.Visible = false;
    }

    [Theory, InlineData("1280x640"), InlineData("1280x720"), InlineData("960x720")]
    public void Lost_voyage(string size)
    {
        using var play = VoyagePictures.Begin(size, "5");
        (Campaign.save.gameOverReason, Campaign.save.hasCheckpoint, Campaign.save.vikingFrontierPosition) = (GameOverReason.VikingFrontier,
            true, 3);
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitFor(static () => VoyageEndMenu.instance.isOpen);
        play.Seconds(8);
        play.Save($"chart-news/lost-{size}");
    }

    [Fact]
    public void Landmarks()
    {
        using var play = VoyagePictures.Begin("1280x640", "77");
        foreach (var set in (string[])["Cairns", "Crags"])
        {
            var level = Campaign.levels.First(level => IslandProxy.TilesOf(level.levelState).Contains(set) && level.index > 4);
            level.levelState.unlocked = true;
            Campaign.save.hasSetSail = true;
            CampaignMapUI.instance.Choose(level);
            AllScenes.hasPlayer = false;
            play.WaitForBattle();
            AllScenes.hasPlayer = true;
            play.Save($"chart-news/{set}");
            IslandGameplayManager.Instance.levelLeaver.QuitToMap();
            play.WaitForChart();
        }
    }
}
