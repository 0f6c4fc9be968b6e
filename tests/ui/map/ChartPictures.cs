using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The charts as players see them, for the eye: does one want to sail there?</summary>
[Trait("Category", "Pictures")]
public sealed class ChartPictures
{
    [Theory]
    [InlineData(2160, 1080, 0)]
    [InlineData(2160, 1080, 4)]
    [InlineData(1440, 1080, 4)]
    [InlineData(2520, 1080, 4)]
    [InlineData(2160, 1080, 10)]
    public void First_chart(int width, int height, int won)
    {
        using var play = new Play("--size", $"{width}x{height}") { isHidden = true };
        Conquest.Win(won, play.WaitFor);
        play.OpenChart();
        play.Save($"charts/chart-1-{won}-{width}");
    }

    /// <summary>What the player sees after a victory, half a second apart.</summary>
    [Fact]
    public void The_ship_sails_on()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        Conquest.Win(3, play.WaitFor);
        play.OpenChart();
        var campaign = CampaignManager.Instance.GetCampaign()!;
        campaign.lastPlayedLevel = campaign.levels[3];
        Conquest.Win(campaign.levels[3].levelState.levelTopology!.levelSetting, play.WaitFor);
        play.isHidden = false;
        Varnhold.Skerrywar.Stack.Instance.campaignState.Restart();
        const int columns = 2, rows = 5, smaller = 2, margin = 8;
        var (width, height) = (Screen.Width / smaller, Screen.Height / smaller);
        var strip = new Texture(columns * (width + margin), rows * (height + margin));
        for (var i = 0; i < columns * rows; i++)
        {
            var picture = play.Picture;
            var (left, low) = (i % columns * (width + margin), (rows - 1 - i / columns) * (height + margin));
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++) strip[left + x, low + y] = picture[x * smaller, y * smaller];
            play.Seconds(0.5);
        }
        Artifacts.Save(strip, "charts/sailing-on");
    }
}
