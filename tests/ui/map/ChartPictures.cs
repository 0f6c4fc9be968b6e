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
}
