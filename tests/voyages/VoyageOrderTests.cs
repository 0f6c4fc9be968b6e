using Varnhold.Skerrywar;

namespace Tests.Voyages;

public sealed class VoyageOrderTests
{
    [Theory]
    [InlineData("", CampaignDifficulty.None, null)]
    [InlineData("--size", CampaignDifficulty.None, null)]
    [InlineData("2", CampaignDifficulty.Normal, null)]
    [InlineData("4 -17 film", CampaignDifficulty.VeryHard, -17)]
    [InlineData("1 0xFFFFFFFF", CampaignDifficulty.Easy, -1)]
    [InlineData("2 [0x00000005] --offscreen", CampaignDifficulty.Normal, 5)]
    public void Words_say_which_voyage(string words, CampaignDifficulty difficulty, int? seed) =>
        Assert.Equal(new(difficulty, seed), VoyageOrder.Read(words.Split(' ', StringSplitOptions.RemoveEmptyEntries)));

    [Theory]
    [InlineData("0")]
    [InlineData("5 3")]
    [InlineData("hard")]
    [InlineData("2 harbour")]
    [InlineData("2 99999999999")]
    public void What_makes_no_sense_is_refused(string words) => Assert.Null(VoyageOrder.Read(words.Split(' ')));
}
