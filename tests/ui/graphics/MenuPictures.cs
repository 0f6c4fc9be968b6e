using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The sample menu as the program shows it, for people to look at: <c>artifacts/menu-….png</c>.</summary>
public sealed class MenuPictures
{
    [Theory]
    [InlineData("en")]
    [InlineData("ar")]
    [InlineData("zh")]
    [InlineData("th")]
    public void All_words_have_room_in_every_language(string language)
    {
        using var play = new Play("--size", "1280x720") { isHidden = true };
        foreach (var scene in Scenes.All.ToArray()) Scenes.Unload(scene);
        var menu = SampleMenu.Open(language);
        Save();
        foreach (var text in menu.AllBelow<Text>())
        {
            if (text.Value == "") continue;
            var (needed, room) = (text.PreferredWidth * text.ShownSize / text.Size, text.RectTransform.Size.X);
            Assert.True(text.ShownSize >= 24 && needed <= room + 1, $"{text.Object.Path}: \"{text.Value}\" is {needed} wide at {text.ShownSize} and has {room}");
        }
        Screen.SetSize(3840, 2160);
        Save();
        if (language != "en") return;
        Screen.SetSize(2160, 1080);   // the size that menus are drawn for
        menu.Child("More")!.Active = false;
        Save();

        void Save()
        {
            play.Frames(3);
            play.Save($"menu-{language}-{Screen.Width}");
        }
    }
}
