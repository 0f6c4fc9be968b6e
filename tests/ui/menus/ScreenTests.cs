using Qel.UISystem;
using SDL;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The screens of the real game, on screens of every shape and in every kind of language.</summary>
public sealed class ScreenTests : IDisposable
{
    /// <summary>Leaves the next test the language of the system.</summary>
    public void Dispose()
    {
        Settings.Open(null);
        LocalizationHelpers.Reset();
    }

    [Theory]
    [InlineData("English", 960, 480)]
    [InlineData("German", 960, 720)]
    [InlineData("Arabic", 960, 540)]
    [InlineData("Japanese", 1120, 480)]
    public void Title_has_room_in_every_language(string language, int width, int height)
    {
        Settings.Open(null);
        Settings.Set("Language", language);
        LocalizationHelpers.Reset();
        using var play = new Play("--size", $"{width}x{height}") { isHidden = true };
        play.Until(() => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        play.Seconds(2);
        play.Save($"menus/title-{language}");
        play.Press(Key.F3);
        play.Seconds(0.2);
        var frames = UIManager.Instance.GetBelow<DebugDisplay>(inactive: true)!.fpsText;
        Assert.True(frames.Object.ActiveInScene && int.Parse(frames.Value[2..]) > 1);
        play.Press(Key.F3);
        Assert.False(frames.Object.ActiveInScene);
        play.Click(TitleMenu.instance.Object.Child("Language")!.Transform.Position.XY());
        play.Seconds(0.5);
        play.Save($"menus/languages-{language}");
        AssertRoom(TitleMenu.instance.Object.Parent!.Child("Languages")!);
        play.Click(new(width / 2, height / 5));    // beside the list
        play.Frames(3);
        play.Save($"menus/tap-{language}");
        play.Seconds(0.5);
        Assert.True(TitleMenu.instance.isTop);
        play.Click(TitleMenu.instance.Object.Child("Settings")!.Transform.Position.XY());
        play.Seconds(0.5);
        play.Save($"menus/settings-{language}");
        AssertRoom(SettingsMenu.instance.Object);
        if (language == "German") play.Press(Key.Escape);
        else play.Click(new(width / 2, height / 20));    // beside the settings
        play.Seconds(0.5);
        AssertRoom(TitleMenu.instance.Object);
        play.Until(() => UIManager.Instance.topAcceptsInput);    // the server may still show messages
        Assert.True(TitleMenu.instance.isTop);
        MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.WatchAd, "Error/TIPS/LowVIT", "Number", "12", null, null);
        play.Seconds(0.5);
        play.Save($"menus/message-{language}");
        AssertRoom(MessageBoxManagerUIMenu.instance.Object);
        MessageBoxManagerUIMenu.instance.CloseMenu();
        var overlay = ModalOverlay.Get().Confirm("SETTINGS/RESTORE_WARNING/TITLE", "SETTINGS/RESTORE_WARNING/MESSAGE", () => true);
        TipManager.Instance.ShowTip(LocalizationHelpers.Translate("Error/8"));
        play.Seconds(0.5);
        play.Save($"menus/dialog-{language}");
        AssertRoom(overlay.Object);
        overlay.CloseMenu();
        play.Press(Key.Enter);
        play.Press(Key.Enter);
        Assert.True(TitleMenu.instance.hasStarted);
        var wait = LoadingManager.Instance.PushRequest(LoadingReason.CHANGE_SCENE);
        play.Seconds(1);
        play.Save($"menus/loading-{language}");
        LoadingManager.Instance.RemoveRequest(wait);
    }

    [Fact]
    public void The_way_back_can_be_pressed_however_full_the_purses_are()
    {
        using var play = new Play("--size", "480x800") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        foreach (var purse in (PlayerChangeKind[])[PlayerChangeKind.Gold, PlayerChangeKind.Diamond, PlayerChangeKind.DivineEssence])
            DataManager.Player!.SetAttribute(purse, 123_456);
        DataManager.Player!.GetPhysical().count = 30;    // how long the next loaf takes stands there, too
        SuperUpgradeMenu.instance.OpenMenu();
        play.Seconds(1.5);
        play.Click(UIManager.Instance.GetBelow<UICommonBackButton>()!.Transform.Position.XY());
        Assert.False(SuperUpgradeMenu.instance.isOpen);
    }

    [Fact]
    public void Pause_holds_the_battle_and_leads_out_of_it()
    {
        LocalizationHelpers.Reset();
        using var play = Play.OnIsland(level: 0, hasRaiders: true);
        var pauser = IslandGameplayManager.Instance.levelPauser;
        var menu = PauseUIManager.instance;

        // The first island has a button for it only if the player has no keys.
        var (settings, button) = (Profile.settings, IslandUIManager.Current.GetBelow<BattleShowInfoUI>(inactive: true)!.m_PauseBtnObj);
        Assert.False(button.Active);
        InputQueue.BeginTouch(1, default);
        play.Frames(2);
        InputQueue.EndTouch(1, default);
        play.Frames();
        Assert.True(button.Active);
        settings.cursorBehaviour = UserSettings.CursorBehaviour.Touch;
        settings.Apply(markDirty: false);
        play.Frames(3);
        play.Save("menus/pause-button");
        play.Click(button.Transform.Position.XY());
        Assert.True(pauser.paused && menu.isTop);
        play.Press(Key.Escape);
        settings.cursorBehaviour = UserSettings.CursorBehaviour.TwoButton;
        settings.Apply(markDirty: false);

        BattleNewEnemyUIMenu.instance.ShowEnemy((int)VikingType.Archer);
        play.Seconds(1);
        play.Press(Key.Escape);
        Assert.False(BattleNewEnemyUIMenu.instance.isOpen || pauser.paused);    // one press closes the card and opens nothing else

        (string, int, int)[] looks = [("English", 960, 480), ("German", 960, 720), ("Arabic", 1120, 480), ("Japanese", 960, 540)];
        foreach (var (language, width, height) in looks)
        {
            Screen.SetSize(width, height);
            LocalizationHelpers.SetLanguage(language);
            play.Frames(2);
            play.Press(Key.Escape);
            Assert.True(pauser.paused && menu.isTop);
            play.Seconds(0.5);
            Click("Beside/Settings");
            play.Save($"menus/pause-{language}");
            AssertRoom(menu.Object);
            Click("Beside/Leave");
            Assert.False(SettingsMenu.instance.isOpen);
            play.Save($"menus/leave-{language}");
            AssertRoom(menu.Object);
            Click("Beside/Leave question/Stay");
            play.Press(language == "German" ? Key.P : Key.Escape);
            Assert.False(pauser.paused || menu.isOpen);
        }

        play.Press(Key.Escape);
        foreach (var key in (Key[])[Key.Down, Key.Down, Key.Down, Key.Down, Key.Enter]) play.Press(key);
        Assert.Equal("Stay", (menu.focus as Component)?.Name);    // who presses once too often loses nothing
        play.Press(Key.Enter);
        Assert.Equal("Leave", (menu.focus as Component)?.Name);
        play.Press(Key.Escape);
        Assert.False(pauser.paused);

        Minimise();
        Assert.True(pauser.paused);
        play.Press(Key.Escape);
        Assert.False(pauser.paused);
        Scenes.First<SleepWatch>()!.lastFrame -= TimeSpan.FromHours(1);    // as if the device had slept
        play.Frames();
        Assert.True(pauser.paused);
        play.Press(Key.Escape);

        var pad = new Gamepad("Pad", 1, 2);
        InputQueue.Connect(pad);
        Press(PadButton.Start);
        Assert.True(pauser.paused && menu.focus is not null);
        Press(PadButton.Start);
        Assert.False(pauser.paused);
        InputQueue.Disconnect(pad);
        play.Seconds(0.5);
        Assert.True(pauser.paused);

        var island = CampaignManager.Instance.GetCampaign()!.activeLevel;
        Click("Beside/Restart");
        Click("Beside/Restart question/Go");
        Assert.False(menu.isOpen);
        play.Until(() => FogVeil.Instance.isClosed);
        play.Press(Key.P);
        Assert.False(pauser.paused);    // a battle that isn't seen can't be paused
        play.Until(() => !FogVeil.Instance.isClosed && IslandGameplayManager.Instance.islandStateTree.battleState.IsActive,
            seconds: 20_000, frame: 0.2);
        play.Seconds(2);
        Assert.Same(island, CampaignManager.Instance.GetCampaign()!.activeLevel);

        play.Press(Key.P);
        play.Seconds(0.5);
        Click("Beside/Leave");
        Click("Beside/Leave question/Go");
        play.Until(() => CampaignManager.Instance.GetCampaign()!.activeLevel != island, seconds: 20_000, frame: 0.2);

        void Press(PadButton button)
        {
            InputQueue.Press(pad, button);
            play.Frames();
            InputQueue.Release(pad, button);
            play.Frames(2);
        }

        void Click(string control)
        {
            play.Click(menu.Object.Child(control)!.Transform.Position.XY());
            play.Seconds(0.5);
        }
    }

    static unsafe void Minimise()
    {
        var minimised = new SDL_Event { window = new() { type = SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED } };
        Assert.True(SDL3.SDL_PushEvent(&minimised));
        Screen.TakeEvents();
    }

    /// <summary>Checks that all lines have room. One may shrink to 70 per cent; then it has to fit.</summary>
    static void AssertRoom(SceneObject menu)
    {
        foreach (var text in menu.AllBelow<Text>())
        {
            if (text.Value == "" || text.Wraps) continue;
            var (needed, room) = (text.PreferredWidth * text.ShownSize / text.Size, text.RectTransform.Size.X);
            Assert.True(text.ShownSize >= 0.695f * text.Size && needed <= room + 1,
                $"{text.Object.Path}: \"{text.Value}\" is {needed} wide at {text.ShownSize} of {text.Size} and has {room}");
        }
    }
}
