using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The sample menu as the program shows it, for people to look at: <c>artifacts/menu-….png</c>.</summary>
public sealed class MenuPictures
{
    [Fact]
    public void Upgrades_show_what_they_are_and_how_far_they_have_come()
    {
        using var play = new Play("--size", "1320x480") { isHidden = true };
        play.WaitFor(static () => Assets.All<HeroUpgradeDefinition>().Any(static u => u.AbilityPrefab is not null));
        var upgrades = Assets.All<HeroUpgradeDefinition>().OrderBy(static u => u.AbilityPrefab is null).Take(16).ToArray();
        Play.ClearStage();
        var sheet = new SceneObject("Sheet", new RectTransform().Fill()) { new RawImage { Colour = Palette.sea } };
        for (var i = 0; i < upgrades.Length; i++)
        {
            var token = Controls.Upgrade(upgrades[i].Name, Place.At(40 + 160 * (i % 8), 60 + 200 * (i / 8), 120, 120));
            token.Get<MaskedSprite>()!.SetUpgrade(upgrades[i], i % 3);
            sheet.Add(token);
            (token.Get<UIClickable>()!.selected, token.Get<UIClickable>()!.disabled) = (i == 2, i == 4);
        }
        var tokens = sheet.AllBelow<MaskedSprite>(inactive: true);
        (tokens[5].saturation, tokens[6].brightness, tokens[7].radial) = (0, 0.6f, 0.7f);
        tokens[7].borders = [new(Palette.paper, 0.5f), new(Palette.lamp, 0.5f, outlineWidth: 1, maskedByRadial: true)];
        Scenes.Create("Upgrades").Add(new SceneObject("Canvas", new RectTransform()) { new Canvas(), sheet });
        play.Frames(30);
        play.Save("menus/upgrades");
        var picture = play.Picture;
        Assert.True(MostColour(tokens[5]) < 45 && MostColour(tokens[3]) > 100);    // one is grey, one as drawn
        Assert.Equal((1.1f, 0), (tokens[2].brightness, tokens[4].saturation));    // one is chosen, one can't be used
        var first = sheet.GetBelow<MaskedSprite>()!;
        Assert.Equal(upgrades[0].AbilityPrefab!.GetBelow<ActiveAbility>(inactive: true)!._iconSprite, first.image.Sprite);
        Assert.Equal((upgrades[0].numLevels > 1, "1"), (first.level.Object.Parent!.Active, first.level.Value));
        first.ClearGraphics();
        Assert.False(first.image.Object.Active || first.level.Object.Parent!.Active);

        // The paper of a token is a little yellow too
        int MostColour(MaskedSprite token)
        {
            var (most, area) = (0, token.RectTransform.GetWorldRect());
            for (var x = area.X; x < area.Max.X; x++)
                for (var y = area.Y; y < area.Max.Y; y++)
                {
                    var pixel = picture[(int)x, (int)y];
                    most = Math.Max(most, pixel.R - pixel.B);
                }
            return most;
        }
    }

    [Theory]
    [InlineData("en")]
    [InlineData("ar")]
    [InlineData("zh")]
    [InlineData("th")]
    public void All_words_have_room_in_every_language(string language)
    {
        using var play = new Play("--size", "1280x720") { isHidden = true };
        Play.ClearStage();
        var menu = SampleMenu.Open(language);
        Save();
        foreach (var text in menu.AllBelow<Text>())
        {
            if (text.Value == "") continue;
            var (needed, room) = (text.PreferredWidth * text.ShownSize / text.Size, text.RectTransform.Size.X);
            Assert.True(text.ShownSize >= 24 && needed <= room + 1,
                $"{text.Object.Path}: \"{text.Value}\" is {needed} wide at {text.ShownSize} and has {room}");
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
