using Proto;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class MoraleTests
{
    /// <summary>On the border between two moods the bar is white.</summary>
    [Theory]
    [InlineData(100, "f3a32b")]
    [InlineData(60, "ffffff")]
    [InlineData(59.5, "e2921f")]
    [InlineData(9, "b8432f")]
    [InlineData(0, "ffffff")]
    public void Each_mood_has_its_colour(float morale, string colour)
    {
        TablesConfig.LoadAll(Content.Folder);
        Assert.Equal(Colour.Hex(colour), HeroVitalityCell.VitalityColor(morale));
    }
}
