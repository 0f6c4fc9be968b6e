using Varnhold.Skerrywar;

namespace Tests.Net;

public sealed class PriceTests
{
    [Theory]
    [InlineData(999, 1, "999")]
    [InlineData(1000, 1, "1k")]
    [InlineData(1234, 1, "1.2k")]
    [InlineData(1234, 4, "1.234k")]
    [InlineData(-1234, 1, "-1.3k")]
    [InlineData(999_999, 2, "999.99k")]
    [InlineData(12_345_678, 2, "12.34m")]
    [InlineData(1_500_000_000, 1, "1500m")]
    [InlineData(1_500_000_000, 1, "1.5b", true)]
    public void Counts_are_short_and_never_too_high(long count, int decimals, string text, bool allowBillions = false) =>
        Assert.Equal(text, GameUtils.AbbreviateNumber(count, decimals, allowBillions));

    [Fact]
    public void Short_counts_and_prices_have_the_same_point_as_whole_counts()
    {
        LocalizationHelpers.SetLanguage("German");
        try
        {
            Assert.Equal(("1,2k", "1.234"), (GameUtils.AbbreviateNumber(1234, decimals: 1), Numerals.Count(1234)));
            Assert.Equal("0,99", PlatformSettings.GetPriceText(1));
        }
        finally { LocalizationHelpers.SetLanguage("English"); }
    }

    [Theory]
    [InlineData("0.99", "0.99")]
    [InlineData("1234.5", "1234.5")]
    [InlineData("19999.5", "20000")]
    [InlineData("25000.4", "25000")]
    [InlineData("12345678", "12.34m")]
    [InlineData("--", null)]
    public void Prices_say_less_of_their_end_the_higher_they_are(string price, string? text) =>
        Assert.Equal(text, PlatformSettings.FormatPrice(price));
}
