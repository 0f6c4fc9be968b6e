using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.Charts;

/// <summary>What the player has to see of a chart without moving it.</summary>
public sealed class ChartViewTests
{
    /// <summary>These islands lie so low that their names would end beyond the screen.</summary>
    [Fact]
    public void Nothing_cuts_off_the_name_of_the_next_island()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        foreach (var (chapter, won) in ((int, int)[])[(2, 5), (6, 5), (7, 5)])
        {
            ChartPictures.Turn(play, chapter, won);
            var levels = CampaignManager.Instance.GetCampaign()!.GetBelow<LevelSpawner>()!;
            var next = levels.Find(levels.goal!);
            var camera = CampaignMapUI.instance.cameraController.cameraRef;
            var foot = camera.WorldToScreen(next.Transform.Position with { Y = Chart.place.Y + next.foot });
            Assert.True(foot.Y > 0, $"{next.node.Name} ends {-foot.Y} pixels below the screen");
            Assert.InRange(foot.X, 0.2f * Screen.Width, 0.5f * Screen.Width);    // the buttons stand to the right
        }
    }
}
