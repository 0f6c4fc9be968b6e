using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class OpeningTests
{
    [Fact]
    public void An_island_comes_out_of_the_fog()
    {
        Settings.Open(null);
        using var play = new Play("--size", "1280x720");
        play.Save("opening-0");
        play.Until(() => CampaignManager.HasInstance && CampaignManager.Instance.GetCampaign()?.activeLevel is not null, 60);
        play.Seconds(1);
        play.Save("opening-1");
        play.Seconds(5);
        play.Save("opening-2");
    }
}
