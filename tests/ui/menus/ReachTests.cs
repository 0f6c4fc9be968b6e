using System.Reflection;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.UI.GridScrolling;

namespace Tests.UI;

/// <summary>Every screen can be used with keys alone, with a gamepad alone and with a finger alone.</summary>
public sealed class ReachTests : IDisposable
{
    internal static readonly MethodInfo setFocus = typeof(UIMenu).GetMethod("SetFocus", BindingFlags.NonPublic | BindingFlags.Instance)!;

    readonly Gamepad pad = new("Pad", 1, 2);
    Play play = null!;

    static UIMenu Top => UIManager.Instance.topMenu!;

    public void Dispose()
    {
        play.Dispose();
        ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.HAS_TRIAL_STORE, "");
        PlatformSdk.Pay = null;
    }

    [Fact]
    public void Screens_over_the_title()
    {
        LocalizationHelpers.Reset();
        play = new("--size", "960x540") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null
            && TitleMenu.hasInstance && TitleMenu.instance.isOpen && UIManager.Instance.topAcceptsInput);
        var title = TitleMenu.instance;
        AssertReach(title, 4);
        setFocus.Invoke(title, [title.Object.Child("Settings")!.Get<IUINavigable>()]);
        play.Press(Key.Down);
        Assert.Equal("Start", Focus);
        Open(title, "Settings");
        AssertReach(SettingsMenu.instance, 10);
        play.Press(Key.Escape);
        Assert.Equal((title, "Settings"), (Top, Focus));
        Open(title, "Language");
        AssertReach(Top, LocalizationHelpers.Languages.Count);
        play.Press(Key.Escape);
        Assert.Equal((title, "Language"), (Top, Focus));

        var message = MessageBoxManagerUIMenu.instance;
        foreach (var (layout, buttons) in ((MessageBoxButtons, int)[])[(MessageBoxButtons.TWO, 2), (MessageBoxButtons.ONE, 1)])
        {
            message.Show(layout, "PAUSE/RESTART_TEXT");
            AssertReach(message, buttons);
            play.Press(Key.Enter);
            Assert.Same(title, Top);
        }
        AssertReach(ModalOverlay.Get().Confirm("SETTINGS/RESTORE_WARNING/TITLE", "SETTINGS/RESTORE_WARNING/MESSAGE", static () => true), 2);
        play.Press(Key.Escape);
        FindBoxContainer.Open(FindBoxType.GOLD);
        AssertReach(FindBoxContainer.instance, 2, first: "WatchADBtn");
        play.Press(Key.Escape);
        Assert.Equal((title, "Language"), (Top, Focus));
    }

    [Fact]
    public void Screens_between_battles()
    {
        play = new("--size", "960x540") { isHidden = true };
        Conquest.Win(3, play.WaitFor);
        play.WaitFor(static () => DataManager.Player is { signIn.loginDay: 1, mail.Mails.Count: 1 } && TitleMenu.instance.isOpen);
        foreach (var hasPad in (bool[])[false, true])
        {
            if (hasPad)
            {
                InputQueue.Connect(pad);
                Press(PadButton.RightStick);    // the first push only tells that it is used
            }
            Visit(NewsMenu.instance, 38);    // a letter, a finished task, the first stop, and each gift, which can be asked about
            Visit(WarTokenUIMenu.instance, 7);
            Visit(SignInUIContainer.instance, 7);
            Visit(CampaignMapOnHookContainer.instance, 2, first: "Buy");
            Visit(PhysicalAdCanvas.instance, 2);
            ItemObtainUI.ShowObtainUI(2, HandBookPage.Item);
            Visit(ItemObtainUI.instance, 3);
            Visit(SuperUpgradeMenuShopContainer.instance, 14);
        }
        var market = SuperUpgradeMenuShopContainer.instance;
        market.OpenMenu();
        play.WaitFor(() => market.isOpen);
        play.Seconds(0.5);
        Open(market, "Body/Stalls/Chest 1/Chances");
        Visit(Top, 25);
        Assert.Equal((market, "Chances"), (Top, Focus));
        play.Seconds(0.4);    // a press in such haste would buy nothing
        Open(market, "Body/Stalls/Chest 2/Buy");
        play.WaitFor(static () => ShopDrawCardUIMenu.instance.isOpen);
        play.Seconds(2);
        Visit(ShopDrawCardUIMenu.instance, 2);
        Assert.Equal((market, "Buy"), (Top, Focus));
        Assert.Equal("Chest 1", Top.focus!.transform.Object.Parent!.Name);    // which is free, while the second one costs gems now
        play.Seconds(0.4);
        Open(market, "Body/Stalls/Chest 2/Buy");
        play.WaitFor(static () => ShopDrawCardUIMenu.instance.isOpen);
        play.Seconds(2);
        play.Press(Key.Escape);
        Assert.Equal("Chest 2", Top.focus!.transform.Object.Parent!.Name);    // whoever pays gems may want several

        void Visit(UIMenu menu, int controls, string? first = null)
        {
            if (!menu.isOpen) menu.OpenMenu();
            play.WaitFor(() => menu.isOpen);
            AssertReach(menu, controls, first);
            if (HasPad) Press(PadButton.East);
            else play.Press(Key.Escape);
            Assert.False(menu.isOpen);
        }
    }

    [Fact]
    public void Purses_lead_a_gamepad_to_bread_and_to_the_gems_of_the_day()
    {
        ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.HAS_TRIAL_STORE, "1");
        play = new("--size", "960x540") { isHidden = true };
        play.OpenChart();
        InputQueue.Connect(pad);
        Press(PadButton.RightStick);
        var purses = TopCommonResource.instance!;
        GoTo(Under(purses, "loaf"));
        Press(PadButton.South);
        Assert.Same(PhysicalAdCanvas.instance, Top);
        play.Seconds(0.4);    // a press in such haste would buy nothing
        GoTo(Under(Top, "Buy"));
        var bread = DataManager.Player!.GetPhysical().count;
        Press(PadButton.South);
        play.WaitFor(() => DataManager.Player.GetPhysical().count > bread);
        play.Seconds(1);
        Press(PadButton.East);
        Assert.Equal((CampaignMapUI.instance, "loaf"), (Top, Focus));

        GoTo(Under(purses, "gem"));
        Press(PadButton.South);
        Assert.Same(ShopRechargeDiamondsUIMenu.instance, Top);
        var card = Top.AllBelow<ShopRechargeDiamondsItem>()[6];
        play.Seconds(0.4);
        GoTo(Under(card, "Buy"));
        Press(PadButton.South);
        play.WaitFor(static () => PrivilegeManager.HasGemsToday);
        play.Seconds(3);    // until the thanks for the card have gone
        GoTo(Under(card, "Today"));
        Press(PadButton.South);
        play.WaitFor(static () => !PrivilegeManager.HasGemsToday);
        play.Frames(2);
        Assert.Equal("Why", Focus);    // the next press pays for nothing
    }

    [Fact]
    public void Up_and_down_lead_to_the_islands_between_the_buttons()
    {
        play = new("--size", "960x540") { isHidden = true };
        play.OpenChart();
        foreach (var (button, key) in ((string, Key)[])[("Heroes", Key.Up), ("Settings", Key.Down)])
        {
            setFocus.Invoke(Top, [Under(Top, button).navigable]);
            play.Press(key);
            Assert.NotNull((Top.focus as Component)!.Get<LevelNodeUIProxy>());
        }
    }

    /// <summary>Goes to a control as somebody does who sees where it is.</summary>
    void GoTo(UIClickable control)
    {
        for (var steps = 0; Top.focus?.transform.Object != control.Object; steps++)
        {
            Assert.True(steps < 20, $"{control.Name} isn't reached, but {Focus}");
            var way = (control.Transform.Position - Top.focus!.transform.Position).XY();
            Move(Math.Abs(way.X) > Math.Abs(way.Y) ? way with { Y = 0 } : way with { X = 0 });
        }
    }

    static UIClickable Under(Component menu, string control) =>
        menu.AllBelow<UIClickable>().First(button => button.Name == control);

    [Fact]
    public void Screens_over_a_battle()
    {
        play = Play.OnIsland(level: 0);
        Screen.SetSize(960, 540);
        var manager = IslandGameplayManager.Instance;
        manager.squadSelector.SelectIndex(0);
        InputQueue.Connect(pad);
        Press(PadButton.Start);
        Press(PadButton.RightShoulder);
        var pause = PauseUIManager.instance;
        AssertReach(pause, 4);
        foreach (var pill in (string[])["Restart", "Leave"])
        {
            Open(pause, "Beside/" + pill);
            Assert.Equal("Stay", Focus);
            AssertReach(pause, 6);
            Press(PadButton.East);
        }
        Open(pause, "Beside/Restart");    // and leaves the question open
        Open(pause, "Beside/Settings");
        AssertReach(SettingsMenu.instance, 10);
        Open(Top, "Panel/Tabs/Quit");
        Press(PadButton.South);
        Assert.IsType<ModalOverlay>(Top);    // a double press leaves the question open
        play.Seconds(0.4);
        Press(PadButton.South);
        Assert.Equal((SettingsMenu.instance, false), (Top, GameLoop.QuitAsked));
        Press(PadButton.East);
        Assert.Equal((pause, "Settings"), (Top, Focus));
        Press(PadButton.East);
        Assert.False(pause.isOpen);

        BattleNewEnemyUIMenu.instance.ShowEnemy((int)VikingType.Archer);
        Press(PadButton.South);    // was meant for the battle
        AssertReach(BattleNewEnemyUIMenu.instance, 1);
        Press(PadButton.South);
        Assert.Equal(0, manager.squadSelector.selectedIndex);    // what was pressed in menus did nothing in the battle
        Press(PadButton.Start);
        Assert.True(manager.levelPauser.paused);
        manager.endOfLevel.ReportWiped();    // a decided battle can't stand still
        Press(PadButton.Start);
        Assert.False(manager.levelPauser.paused || pause.isOpen);
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        play.Until(static () => Top is { focus: not null });
        Press(PadButton.Start);
        AssertReach(Top, 2);
    }

    [Fact]
    public void The_card_of_a_victory()
    {
        play = Play.OnIsland(level: 0);
        Screen.SetSize(960, 540);
        InputQueue.Connect(pad);
        Press(PadButton.RightStick);
        var manager = IslandGameplayManager.Instance;
        manager.endOfLevel.ReportWon();
        play.WaitFor(() => manager.islandStateTree.endOfLevelState.IsActive);
        play.Until(static () => Focus == "Take");
        Press(PadButton.South);    // was meant for the stars
        var rewards = Top.AllBelow<BaseItemPoolItem>();
        Assert.NotEmpty(rewards);
        AssertReach(Top, rewards.Count + 1);
        foreach (var reward in rewards)
        {
            setFocus.Invoke(Top, [reward.GetBelow<IUINavigable>()]);
            Press(PadButton.Down);
            Assert.Equal("Take", Focus);
        }
    }

    [Theory]
    [InlineData("960x540")]
    [InlineData("540x960")]
    public void Screens_on_the_chart(string size)
    {
        LocalizationHelpers.Reset();
        Settings.Open(null);
        play = new("--size", size) { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null);
        Conquest.Win(5, play.WaitFor);
        play.OpenChart();
        var chart = CampaignMapUI.instance;
        AssertReach(chart);
        Assert.False(chart.nextChapter.Get<IUINavigable>()!.isNavigable);    // it is far out of sight
        foreach (var island in chart.AllBelow<LevelNodeUIProxy>().FindAll(static one => one.navigable.isNavigable && !TallPlace.isNeeded))
        {
            setFocus.Invoke(chart, [island.navigable]);
            play.Seconds(1.5);    // the chart glides there
            setFocus.Invoke(chart, [Under(TopCommonResource.instance!, "coin").navigable]);
            play.Press(Key.Left);
            Assert.Equal("Plaque", Focus);    // and not an island below the row
        }
        MessageBoxManagerUIMenu.instance.Show(MessageBoxButtons.TWO, "PAUSE/RESTART_TEXT");
        play.Seconds(0.7);
        foreach (var key in (Key[])[Key.Right, Key.Up, Key.Right]) play.Press(key);
        Assert.Equal("Right", Focus);    // a purse would open its menu below the question
        play.Press(Key.Escape);
        UIMenu[] screens =
        [
            SuperUpgradeMenu.instance, HandBookUI.instance, NewsMenu.instance, SignInUIContainer.instance, ChapterContainerUIMenu.instance,
            CampaignMapOnHookContainer.instance, SuperUpgradeMenuShopContainer.instance, MetaInventoryMenu.instance,
            WarTokenUIMenu.instance, PhysicalAdCanvas.instance, CampaignMapOptions.instance,
        ];
        foreach (var screen in screens)
        {
            screen.OpenMenu();
            play.WaitFor(() => Top == screen);
            AssertReach(screen);
            play.Press(Key.Escape);
            Assert.Same(chart, Top);
        }
        SuperUpgradeMenu.instance.OpenMenu();
        play.Seconds(0.7);
        Open(Top, "Sheet/Slots/Attack");
        play.Press(Key.Right);
        Assert.Equal(TallPlace.isNeeded ? "Attack" : "Buy", Focus);    // and not a purse
        if (!TallPlace.isNeeded)
        {
            Assert.Equal("Attack", (Top.previousFocus as Component)!.Name);    // the focus goes back there when the button has gone
            play.Press(Key.Left);
        }
        Assert.Equal("Attack", Focus);    // and not one of the things
        foreach (var thing in Top.GetBelow<ThingsList>()!.AllBelow<IUINavigable>())
        {
            setFocus.Invoke(Top, [thing]);
            play.Press(Key.Up);
            Assert.Equal("Buy", Focus);
        }
        foreach (var thing in DataManager.Player!.GetItemsSorted().ToList())
            DataManager.Player.UpdateItem(new() { Uuid = thing.Uuid, ConfigId = thing.Id, Count = 0 });
        DataManager.changes++;
        play.Frames(2);
        setFocus.Invoke(Top, [Under(Top, "Buy").navigable]);
        play.Press(Key.Left);
        if (!TallPlace.isNeeded) Assert.Equal("Attack", Focus);    // though another place is nearer
        play.Press(Key.Escape);
        HandBookManager.OpenAt(3, HandBookPage.Hero);
        play.Seconds(0.7);
        Assert.True((Top.focus as Component)!.Get<UIClickable>()!.selected);
        play.Press(Key.Escape);
        Open(chart, "Buttons/Between battles/Ways/Letters");
        play.Press(Key.Escape);
        play.Frames(2);
        Assert.Equal((chart, "Letters"), (Top, Focus));
        chart.Choose(CampaignManager.Instance.GetCampaign()!.levels[5]);
        play.WaitFor(static () => LoadoutUI.hasInstance && LoadoutUI.instance.isTop);
        AssertReach(LoadoutUI.instance);
        setFocus.Invoke(Top, [LoadoutUI.instance.AllBelow<LoadoutUIListBanner>()[^1].button.navigable]);
        play.Press(Key.Down);
        Assert.Equal("Defend", Focus);
        setFocus.Invoke(Top, [Under(TopCommonResource.instance!, "loaf").navigable]);
        play.Press(Key.Escape);
        play.Press(Key.Enter);    // the fog closes already
        Under(TopCommonResource.instance!, "loaf").OnClick();
        play.WaitFor(() => chart.isOpen);
        Assert.False(PhysicalAdCanvas.instance.isOpen);
    }

    static string? Focus => (Top.focus as Component)?.Name;

    bool HasPad => Controllers.Gamepads.Count > 0;

    /// <summary>Opens what a control leads to, by the device in use.</summary>
    void Open(UIMenu menu, string control)
    {
        setFocus.Invoke(menu, [menu.Object.Child(control)!.Get<IUINavigable>()]);
        if (HasPad) Press(PadButton.South);
        else play.Press(Key.Enter);
    }

    void Press(PadButton button)
    {
        InputQueue.Press(pad, button);
        play.Frames();
        InputQueue.Release(pad, button);
        play.Frames(2);
    }

    void Move(Vector2 way)
    {
        if (HasPad) Press(way.X < 0 ? PadButton.Left : way.X > 0 ? PadButton.Right : way.Y < 0 ? PadButton.Down : PadButton.Up);
        else play.Press(way.X < 0 ? Key.Left : way.X > 0 ? Key.Right : way.Y < 0 ? Key.Down : Key.Up);
    }

    /// <summary>Moves the focus from each control in each direction until no new one is found, then puts a finger on all of them.</summary>
    /// <param name="controls">How many there are, where that is known.</param>
    /// <param name="first">The one where the focus begins, where that matters.</param>
    void AssertReach(UIMenu menu, int? controls = null, string? first = null)
    {
        play.Seconds(0.7);    // all parts have come in
        Assert.Same(menu, Top);
        // It is seen from the beginning, once the player has used keys. Parts of some screens wait for the server, and so do all keys.
        play.WaitFor(() =>
        {
            if (!HasPad && menu.focus is null) Move(Vector2.UnitY);
            return menu.focus is not null && UIManager.Instance.topAcceptsInput;
        });
        Assert.Equal(first ?? Focus, Focus);
        var reached = new List<IUINavigable> { menu.focus! };
        for (var i = 0; i < reached.Count; i++)
            foreach (var way in (Vector2[])[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
            {
                if (way.X != 0 && reached[i] is UINavigable { consumeHorizontalNavigation: true }) continue;
                setFocus.Invoke(menu, [reached[i]]);
                Move(way);
                Assert.True(menu.focus is { isNavigable: true });
                if (!reached.Contains(menu.focus)) reached.Add(menu.focus);
            }
        var lost = menu.AllBelow<IUINavigable>().Where(c => c.isNavigable && !reached.Contains(c));
        Assert.Empty(lost.Select(static c => c.transform.Object.Path));
        reached.RemoveAll(control => !control.transform.Object.IsDescendantOf(menu.Object));    // purses lie over all menus
        Assert.Equal(controls ?? reached.Count, reached.Count);

        setFocus.Invoke(menu, [reached[0]]);
        foreach (var control in menu.AllBelow<UIClickable>().Where(static c => c.Get<Look>() is not null))
        {
            if ((control.GetAbove<ScrollView>() ?? (Component?)control.GetAbove<ScrollGrid>()) is not null
                && control.Get<IUINavigable>() is { } line)
            {
                setFocus.Invoke(menu, [line]);    // a long list moves until it is seen
                play.Seconds(0.4);
            }
            var middle = control.Transform.TransformPoint(((RectTransform)control.Transform).Rect.Centre.WithZ()).XY();
            InputQueue.BeginTouch(1, middle);
            play.Frames();
            Assert.True(control.pointerReceiver!.IsHeld(PointerButton.Left), $"{control.Object.Path} can't be touched");
            InputQueue.EndTouch(1, middle, cancelled: true);
            play.Frames();
        }
        Move(Vector2.UnitY);
    }
}
