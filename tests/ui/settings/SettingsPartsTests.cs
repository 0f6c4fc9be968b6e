using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class SettingsPartsTests
{
    [Fact]
    public void A_letter_says_whose_it_is_and_nobody_can_add_a_line()
    {
        var address = PlayerSettingsUI.LetterTo("crew@skerrywar.example", "1.0", "7&bcc=other@example");
        Assert.StartsWith("mailto:crew@skerrywar.example?subject=", address);
        Assert.EndsWith("&body=Version%3A1.0%20User%3A7%26bcc%3Dother%40example%0D%0A%0D%0A", address);
    }

    [Theory]
    [InlineData(1440, 900, 1)]
    [InlineData(1366, 768, 1)]    // the nearest in width
    [InlineData(800, 600, 0)]
    public void Screen_sizes_that_menus_have_room_on_are_offered_once(int width, int height, int index)
    {
        var helper = new ResolutionSelectWidgetHelper();
        helper.BuildList([(999, 800), (1280, 699), (1280, 720), (1440, 900), (1440, 900)]);
        Assert.Equal(index, helper.IndexOf(width, height));
    }
}
