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

    /// <summary>Menus are mirrored for those who read from the right, but charts are not.</summary>
    [Theory]
    [InlineData("English")]
    [InlineData("Arabic")]
    public void The_pin_is_pressed_where_it_is_seen(string language)
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        LocalizationHelpers.SetLanguage(language);
        play.OpenChart();
        ChartPictures.Turn(play, chapter: 1, won: 1);    // it stands far left of this island's middle
        AssertPinLeadsToItsIsland();
    }

    [Fact]
    public void On_voyages_the_pin_is_pressed_rather_than_an_island_behind_it()
    {
        using var play = new Play("--size", "320x180", "voyage", "1", "1131") { isHidden = true };
        play.OpenChart();
        var campaign = CampaignManager.Instance.GetCampaign()!;
        foreach (var held in (int[])[0, 1, 3, 2, 4, 5, 9, 11, 12, 16, 13, 17, 19, 22])
        {
            campaign.levels[held].levelState.isWon = true;
            foreach (var neighbour in campaign.levels[held].ForwardNeighbours) neighbour.levelState.unlocked = true;
        }
        campaign.CountStepsFromUnlock();
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        play.WaitForChart();
        Assert.Equal(24, campaign.Next!.index);    // which lies right before another open one
        AssertPinLeadsToItsIsland();
    }

    static void AssertPinLeadsToItsIsland()
    {
        var levels = CampaignManager.Instance.GetCampaign()!.GetBelow<LevelSpawner>()!;
        var next = levels.Find(levels.goal!);
        var aside = (next.pin!.Value.Centre - next.place) / Chart.scale;
        var place = CampaignMapUI.instance.cameraController.cameraRef.WorldToScreen(next.Transform.Position + aside.WithZ()).XY();
        Assert.Same(next.node, Canvases.OverScreen.Order.HitTest(place)?.Object.GetAbove<LevelNodeUIProxy>()?.levelNode);
    }
}
