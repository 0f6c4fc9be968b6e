using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The pages of the settings, as a player goes through them at the title.</summary>
public sealed class SettingsTests : IDisposable
{
    readonly Play play = new("--size", "960x480") { isHidden = true };

    static SettingsMenu Menu => SettingsMenu.instance;

    public SettingsTests()
    {
        LocalizationHelpers.Reset();
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isTop
            && UIManager.Instance.topAcceptsInput);
        play.Seconds(1);
        play.Click(TitleMenu.instance.Object.Child("Settings")!.Transform.Position.XY());
        play.Seconds(0.5);
    }

    public void Dispose()
    {
        play.Dispose();
        Settings.Open(null);
        LocalizationHelpers.Reset();
    }

    [Fact]
    public void Whoever_leaves_the_game_from_here_keeps_what_he_has_changed()
    {
        var volume = Profile.settings.musicVolume;
        SettingsMenu.Apply(static settings => settings.musicVolume = 3);
        Scenes.Quit();
        Profile.Reset();
        Assert.Equal(3, Profile.settings.musicVolume);
        SettingsMenu.Apply(static settings => settings.musicVolume = 4);
        play.Seconds(1);    // whoever pulls the plug has kept it too
        Profile.Reset();
        Assert.Equal(4, Profile.settings.musicVolume);
        SettingsMenu.Apply(settings => settings.musicVolume = volume);
        Menu.CloseMenu();
    }

    [Fact]
    public unsafe void Another_display_gets_as_many_pictures_as_suit_it()
    {
        GameLoop.FrameRate = 144;    // as if that had suited the last one
        var changed = new SDL.SDL_Event { window = new() { type = SDL.SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED } };
        Assert.True(SDL.SDL3.SDL_PushEvent(&changed));
        Screen.TakeEvents();
        Assert.Equal(Screen.SteadyRate, GameLoop.FrameRate);
    }

    [Fact]
    public void Every_page_opens_and_says_what_it_is_about()
    {
        var pad = new Gamepad("Pad", 1, 2);
        InputQueue.Connect(pad);
        play.Frames(2);
        Menu.CloseMenu();
        Menu.OpenMenu();
        play.Seconds(0.5);
        foreach (var page in (string[])["Sound", "Picture", "Keys", "Gamepad", "Language", "Account"])
        {
            Open(page);
            play.Save($"settings/{page}");
            Assert.True(Menu.Object.Child($"Panel/{page}")!.Active);
        }
        foreach (var (text, isPlain) in Menu.AllBelow<Label>(inactive: true).Select(static label => label.words))
            Assert.True(isPlain || string.IsNullOrEmpty(text) || LocalizationHelpers.HasText(text), $"There is no text for \"{text}\"");
        var dot = Menu.AllBelow<RoundedBox>(inactive: true).First(static box => box.Object.Name == "News").Object;
        Assert.Equal(DataManager.Player!.mail.HasUnreceivedMail(), dot.Active);
        Open("Language");
        var german = Menu.AllBelow<LanguageBtn>().Single(static b => b.GetBelow<Label>()!.Value == "Deutsch");
        Click(german);
        Assert.Equal("Einstellungen", Menu.Object.Child("Panel/Title")!.Get<Label>()!.Value);
        Assert.Equal((int)GameLanguage.DE, StoredPreferences.GetInt(PlayerPrefKey.PlayerLanguage));
        play.Save("settings/German");
        Open("Credits");
        play.Seconds(2);
        play.Save("settings/Credits");
        play.Press(Key.Enter);
        Assert.True(Menu.isTop);
        InputQueue.Disconnect(pad);
    }

    [Theory]
    [InlineData(0x045e, 0x02ea, "gamepad")]
    [InlineData(0x054c, 0x05c4, "gamepad-low-sticks")]
    public void The_page_shows_the_gamepad_in_hand_the_right_way_round_in_all_languages(int maker, int product, string drawing)
    {
        var pad = new Gamepad("Pad", (ushort)maker, (ushort)product);
        InputQueue.Connect(pad);
        play.Frames(2);
        InputQueue.Press(pad, PadButton.RightStick);
        play.Frames(2);
        Menu.CloseMenu();
        Menu.OpenMenu();
        Menu.AllBelow<UIClickable>().First(static tab => tab.Name == "Gamepad").OnClick();
        LocalizationHelpers.SetLanguage("Arabic");
        play.Frames(3);
        var picture = Menu.GetBelow<ControlsGamepadMenu>()!.Object.Children.Single(static part => part.Active);
        Assert.Contains(picture.AllBelow<Image>(), image => image.Sprite?.Name == drawing);
        Assert.False(Mirror.IsTurned(picture.Transform));
    }

    [Fact]
    public void The_scale_for_the_screen_edge_stays_below_the_pointer_that_pulls_it()
    {
        Open("Picture");
        var row = Menu.AllBelow<IntWidget>().Single(static row => row.label!.words.text == "SETTINGS/SCREEN_EDGE");
        var track = ((RectTransform)row.Object.Child("Track")!.Transform).GetWorldRect();
        var place = new Vector2(track.Max.X - 2, track.Centre.Y);
        var values = new List<int>();
        InputQueue.MoveMouse(place);
        play.Frames();
        InputQueue.Press(PointerButton.Left);
        for (; place.X > track.X - 5; place.X--)
        {
            InputQueue.MoveMouse(place);
            play.Frames();
            if (values.LastOrDefault(-1) != row.Value) values.Add(row.Value);
        }
        Assert.Equal([10, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0], values);
        InputQueue.Release(PointerButton.Left);
        play.Frames(2);
        Assert.Equal((0, UserSettings.minSafeArea), (row.Value, Profile.settings.displaySafeArea));
        row.SwitchEnds();
        play.Frames(2);
        Assert.Equal(1, Profile.settings.displaySafeArea);

        // Esc keeps it, too, while the pointer still holds the scale.
        InputQueue.MoveMouse(track.Centre);
        play.Frames();
        InputQueue.Press(PointerButton.Left);
        play.Frames(2);
        play.Press(Key.Escape);
        Assert.Equal((false, false), (Menu.isOpen, Profile.settings.dirty));
        Assert.InRange(Profile.settings.displaySafeArea, 0.94f, 0.96f);
        InputQueue.Release(PointerButton.Left);
    }

    [Fact]
    public void Keys_change_name_who_has_them_and_go_back()
    {
        Open("Keys");
        var (skill, pause) = (Cap("ActiveAbility1"), Cap("Pause"));
        Choose(skill, Key.P);
        Assert.Equal(("P", "P"), (Shown(skill), Shown(pause)));
        play.Frames(5);
        play.Save("settings/taken");
        Assert.Contains("Pause", TipsManagerUIMenu.Instance.GetBelow<Label>()!.Value);
        Assert.True(Clashes(skill) && Clashes(pause));
        Choose(skill, Key.K);
        Assert.False(Clashes(skill) || Clashes(pause));

        Choose(skill, Key.Up);    // belongs to the menus
        Assert.True(skill.isListening);
        play.Press(Key.Escape);
        Assert.Equal((false, "K", true), (skill.isListening, Shown(skill), Menu.isOpen));

        var pad = new Gamepad("Pad", 1, 2);
        InputQueue.Connect(pad);
        foreach (var button in (PadButton[])[PadButton.South, PadButton.East])
        {
            Click(skill);
            InputQueue.Press(pad, button);
            play.Frames(2);
            InputQueue.Release(pad, button);
            play.Frames(2);
            Assert.Equal((false, "K", true), (skill.isListening, Shown(skill), Menu.isOpen));
        }
        Click(skill);
        InputQueue.Disconnect(pad);
        play.Frames();
        Assert.False(skill.isListening);

        Profile.Reset();    // as if the game were started anew
        InputPlayer.Get(0).RestoreDefaults(ControllerKind.Keyboard);
        Profile.GameInit();
        skill.Refresh();
        Assert.Equal("K", Shown(skill));

        Menu.Object.Child("Panel/Keys/List")!.Get<ScrollView>()!.NormalisedPosition = Vector2.Zero;
        play.Seconds(0.2);
        play.Save("settings/keys-end");
        Menu.AllBelow<ButtonWidget>().Single().OnButtonClickedHandler();
        play.Seconds(0.5);
        ModalOverlayPool.overlays.inUse[^1].AllBelow<ButtonWidget>().Last().OnButtonClickedHandler();
        Assert.Equal("Z", Shown(skill));
    }

    void Open(string page) => Click(Menu.Object.Child($"Panel/Tabs/{page}")!.Get<UIClickable>()!);

    void Click(Component control)
    {
        play.Click(control.Transform.TransformPoint(((RectTransform)control.Transform).Rect.Centre.WithZ()).XY());
        play.Seconds(0.4);
    }

    void Choose(ControlRemapWidget cap, Key key)
    {
        Click(cap);
        Assert.True(cap.isListening);
        play.Press(key);
    }

    static ControlRemapWidget Cap(string action) => Menu.AllBelow<ControlRemapWidget>().First(cap => cap.action == action);

    static string Shown(ControlRemapWidget cap) => cap.GetBelow<Label>()!.Value;

    static bool Clashes(ControlRemapWidget cap) => cap.Object.Child("Clash")!.Active;
}
