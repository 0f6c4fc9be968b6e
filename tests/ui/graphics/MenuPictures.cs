using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The sample menu as the program shows it, for people to look at: <c>artifacts/menu-….png</c>.</summary>
public sealed class MenuPictures
{
    [Theory]
    [InlineData("en", 2160, 1080)]
    [InlineData("en", 1280, 720)]
    [InlineData("en", 3840, 2160)]
    [InlineData("ar", 1280, 720)]
    [InlineData("ar", 3840, 2160)]
    [InlineData("zh", 1280, 720)]
    [InlineData("zh", 3840, 2160)]
    [InlineData("th", 1280, 720)]
    [InlineData("th", 3840, 2160)]
    public void Everything_is_there_in_every_language(string language, int width, int height)
    {
        using var play = new Play("--size", $"{width}x{height}");
        Scenes.Unload(Scenes.Find("Title")!);
        SampleMenu.Open(language);
        play.Frames(3);
        play.Save($"menu-{language}-{width}");
    }
}
