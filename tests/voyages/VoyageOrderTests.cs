using Varnhold.Skerrywar;

namespace Tests.Game;

public sealed class VoyageOrderTests
{
    [Theory]
    [InlineData("", CampaignDifficulty.None, null)]
    [InlineData("--size", CampaignDifficulty.None, null)]
    [InlineData("2", CampaignDifficulty.Normal, null)]
    [InlineData("4 -17 film", CampaignDifficulty.VeryHard, -17)]
    [InlineData("1 0xFFFFFFFF", CampaignDifficulty.Easy, -1)]
    public void Words_say_which_voyage(string words, CampaignDifficulty difficulty, int? seed) =>
        Assert.Equal(new(difficulty, seed), VoyageOrder.Read(words.Split(' ', StringSplitOptions.RemoveEmptyEntries)));

    [Theory]
    [InlineData("0")]
    [InlineData("5 3")]
    public void There_are_four_difficulties(string words) => Assert.Null(VoyageOrder.Read(words.Split(' ')));
}
