using Qel.UISystem;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Which menu is on top, what it is told, and where the focus goes.</summary>
public sealed class MenuStackTests : MenuTest
{
    sealed class First : UIMenu;

    sealed class Second : UIMenu;

    sealed class Third : UIMenu
    {
        public void Block(bool value) => inputBlocked = value;
    }

    [Fact]
    public void Only_the_top_menu_answers_and_each_hears_of_its_turn()
    {
        var (first, second) = (Menu<First>(("a", 100, 100)), Menu<Second>(("b", 100, 100)));
        var news = new List<string>();
        first.topChanged += top => news.Add($"first {top}");
        second.topChanged += top => news.Add($"second {top}");
        manager.topChanged += top => news.Add("now " + (top?.Name ?? "none"));

        first.OpenMenu();
        first.OpenMenu();
        second.OpenMenu();
        Assert.Equal(["first True", "now First", "first False", "second True", "now Second"], news);
        Press(Key.Enter);    // the first press only shows the focus
        Press(Key.Enter);
        Assert.Equal(["b"], pressed);

        news.Clear();
        first.CloseMenu();    // the menu was not the top one, so nobody notices
        Assert.Empty(news);
        Press(Key.Escape);
        Assert.Equal(["second False", "now none"], news);
        Assert.False(second.isOpen);
    }

    [Fact]
    public void A_menu_can_take_those_above_along_or_stay_over_later_ones()
    {
        var (first, second, third) = (Menu<First>(), Menu<Second>(), Menu<Third>());
        first._autoCloseChildren = true;
        third._parentCloseAllowed = false;
        first.OpenMenu();
        second.OpenMenu();
        third.OpenMenu();
        first.CloseMenu();
        Assert.Equal((false, false, true), (first.isOpen, second.isOpen, third.isOpen));
        Assert.Same(third, manager.topMenu);

        third._keepInFocus = true;
        second.OpenMenu();
        second.OpenMenu();
        Assert.Equal((true, false), (second.isOpen, second.isTop));
        third.CloseMenu();
        Assert.Same(second, manager.topMenu);
        Assert.True(second.isTop);
        second.CloseMenu();
        Assert.Null(manager.topMenu);
    }

    [Fact]
    public void The_second_press_of_a_double_one_pays_for_nothing()
    {
        var (market, card) = (Menu<First>(("Buy", 100, 100)), Menu<Second>(("Okay", 100, 100)));
        ButtonOf(market, "Buy").ignoresHaste = true;
        ButtonOf(card, "Okay").clicked += card.CloseMenu;
        market.OpenMenu();
        Frames(30);
        for (var i = 0; i < 3; i++) Press(Key.Enter);    // the first press only shows the focus
        Assert.Equal(["Buy"], pressed);
        card.OpenMenu();
        Frames(30);
        for (var i = 0; i < 2; i++) Press(Key.Enter);
        Assert.Equal(["Buy", "Okay"], pressed);
        Frames(17);    // enough for somebody who knows what comes
        Press(Key.Enter);
        Assert.Equal(["Buy", "Okay", "Buy"], pressed);

        card.OpenMenu();
        Frames(30);
        Press(Key.Escape);    // closes the card as well
        Press(Key.Enter);
        Assert.Equal((true, 3), (market.isTop, pressed.Count));
    }

    [Theory]
    [InlineData("→", "right")]
    [InlineData("→→", "right")]    // there is nothing farther on
    [InlineData("↑", "above")]     // it is nearer than the control straight ahead
    [InlineData("→←", "middle")]
    [InlineData("↓", "middle")]    // the controls below are more than 60 degrees off
    public void Arrows_move_the_focus_to_what_lies_there(string keys, string expected)
    {
        var menu = Menu<First>(("middle", 500, 200), ("right", 700, 200), ("above", 520, 300), ("far above", 500, 480), ("aside", 100, 40));
        menu.OpenMenu();
        Press(Key.Up);
        Assert.Equal("middle", Focus(menu));
        foreach (var key in keys) Press(key switch { '→' => Key.Right, '←' => Key.Left, '↑' => Key.Up, _ => Key.Down });
        Assert.Equal(expected, Focus(menu));
    }

    [Fact]
    public void The_way_into_a_list_leads_to_what_is_seen_of_it()
    {
        var menu = Menu<UIMenu>(("Beside", 100, 300));
        var list = new ScrollView { Content = RectTransform.At(default, new(500, 40)), Vertical = false };
        var row = new SceneObject("Row", list.Content);
        for (var i = 0; i < 5; i++)
            row.Add(Controls.Button($"{i}", RectTransform.At(default, new(80, 40), new(100 * i, 0)), default, static () => { }));
        menu.Object.Add(new SceneObject("List", RectTransform.At(default, new(200, 40), new(400, 280))) { list, row });
        menu.OpenMenu();
        Frames();
        list.HorizontalPosition = 1;
        menu.SelectDefaultFocus();
        menu.Navigate(Vector2.UnitX);
        Assert.Equal("3", Focus(menu));
        menu.Navigate(-Vector2.UnitX);
        Assert.Equal("2", Focus(menu));    // from there, the list scrolls
        foreach (var seen in row.Children.Skip(3).ToList()) seen.Destroy();
        ReachTests.setFocus.Invoke(menu, [ButtonOf(menu, "Beside").navigable]);
        menu.Navigate(Vector2.UnitX);
        Assert.Equal("0", Focus(menu));    // nothing else would lead to a list in which nothing is seen
    }

    [Fact]
    public void A_held_stick_goes_on_ever_faster()
    {
        var menu = Menu<First>([.. Enumerable.Range(0, 12).Select(i => ($"{i}", 40f + 80 * i, 100f))]);
        menu.OpenMenu();
        var pad = TakePad();
        Assert.Equal("0", Focus(menu));    // a gamepad shows at once where the focus is
        InputQueue.Tilt(pad, PadAxis.LeftX, 1);
        var steps = new List<int>();
        var last = "0";
        for (var frame = 0; frame < 70; frame++)
        {
            Frames(1, 0.01);
            if (Focus(menu) == last) continue;
            last = Focus(menu);
            steps.Add(frame);
        }
        int[] expected = [0, 31, 53, 69];
        Assert.Equal(expected, steps.Take(4));
    }

    [Fact]
    public void A_worn_stick_keeps_nobody_from_keys_buttons_and_the_mouse()
    {
        var menu = Menu<First>(("a", 100, 100), ("b", 300, 100), ("c", 500, 100));
        var pad = TakePad();
        InputQueue.Tilt(pad, PadAxis.LeftX, -0.2f);    // it never comes back to its middle
        Frames(2);
        menu.OpenMenu();
        Frames(2);
        InputQueue.Press(pad, PadButton.Right);
        Frames(2);
        InputQueue.Release(pad, PadButton.Right);
        Frames(2);
        Assert.Equal("b", Focus(menu));
        Press(Key.Right);
        Assert.Equal("c", Focus(menu));

        InputQueue.MoveMouse(MiddleOf(menu.Object.Child("a")!));
        for (var i = 0; i < 6; i++)
        {
            if (i == 2) InputQueue.Press(PointerButton.Left);
            if (i == 4) InputQueue.Release(PointerButton.Left);
            InputQueue.Tilt(pad, PadAxis.LeftX, i % 2 == 0 ? -0.22f : -0.2f);
            Frames();
        }
        Assert.Equal(["a"], pressed);
    }

    [Fact]
    public void The_focus_is_the_pads_and_comes_back_to_it()
    {
        var menu = Menu<First>(("a", 100, 100), ("b", 300, 100));
        menu.OpenMenu();
        var pad = TakePad();
        InputQueue.Press(pad, PadButton.Right);
        Frames();
        InputQueue.Release(pad, PadButton.Right);
        Frames();
        Assert.Equal("b", Focus(menu));
        InputQueue.MoveMouse(new(900, 400));
        Frames();
        InputQueue.MoveMouse(new(900, 420));
        Frames(2);
        Assert.Null(menu.focus);
        InputQueue.Press(pad, PadButton.RightStick);
        Frames(2);
        Assert.Equal("b", Focus(menu));

        var over = Menu<Second>(("c", 100, 100));
        over.OpenMenu();
        Frames();
        Assert.Equal("c", Focus(over));
        over.CloseMenu();
        Frames();
        Assert.Equal("b", Focus(menu));
        ButtonOf(menu, "b").Object.Destroy();
        Frames(2);
        Assert.Equal("a", Focus(menu));
    }

    [Fact]
    public void Who_has_moved_the_focus_by_keys_sees_it_in_every_menu_until_he_takes_the_mouse()
    {
        var (first, second, third) = (Menu<First>(("a", 100, 100), ("b", 300, 100)), Menu<Second>(("c", 100, 100)), Menu<Third>());
        first.OpenMenu();
        Frames();
        Assert.Null(first.focus);
        Press(Key.Right);
        Press(Key.Right);
        second.OpenMenu();
        Frames();
        Assert.Equal("c", Focus(second));
        second.Object.Destroy();    // the menu below takes over
        Frames(2);
        Assert.Equal((true, "b"), (first.isTop, Focus(first)));
        ButtonOf(first, "b").Object.Active = false;
        Frames();
        Assert.Equal("a", Focus(first));

        Click(ButtonOf(first, "a").Object);
        third.OpenMenu();
        third.CloseMenu();
        Frames();
        Assert.Null(first.focus);
    }

    [Fact]
    public void A_blocked_menu_answers_nobody()
    {
        var menu = Menu<Third>(("a", 100, 100));
        menu.OpenMenu();
        menu.Block(true);
        Press(Key.Escape);
        Click(menu.Object.Child("a")!);
        Assert.True(menu.isOpen);
        Assert.Empty(pressed);
        menu.Block(false);
        manager.isCovered = true;
        Press(Key.Escape);
        Assert.True(menu.isOpen);
        manager.isCovered = false;
        Press(Key.Escape);
        Assert.False(menu.isOpen);
    }

    [Theory]
    [InlineData(0x045e, 0x02ea, "pad-y")]
    [InlineData(0x054c, 0x0ce6, "pad-triangle")]
    [InlineData(0x057e, 0x2009, "pad-x")]
    public void A_pad_has_its_own_buttons_with_its_own_signs(int vendor, int product, string sign)
    {
        (manager.xboxPadIcons, manager.playstationPadIcons, manager.switchPadIcons) =
            (Varnhold.Skerrywar.PadIcons.Xbox, Varnhold.Skerrywar.PadIcons.PlayStation, Varnhold.Skerrywar.PadIcons.Switch);
        var menu = Menu<First>(("a", 100, 100));
        var disc = Varnhold.Skerrywar.UI.Controls.Disc("Settings",
            RectTransform.At(default, new(88), new(500, 300)), "gear", () => pressed.Add("settings"));
        menu.Object.Add(Varnhold.Skerrywar.UI.Controls.WithPadButton(disc, UIAction.Tertiary));
        menu.OpenMenu();
        Frames();
        Assert.False(disc.Child("Sign")!.Active);
        var pad = TakePad((ushort)vendor, (ushort)product);
        Assert.True(disc.Child("Sign")!.Active);
        Assert.Equal(sign, disc.GetBelow<UIActionListenerVisuals>()!.iconImage.Sprite!.Name);
        InputQueue.Press(pad, PadButton.North);
        Frames();
        Assert.Equal(["settings"], pressed);
        InputQueue.MoveMouse(new(900, 400));
        Frames();
        InputQueue.MoveMouse(new(900, 420));
        Frames(40);
        Assert.False(disc.Child("Sign")!.Active);
    }

    [Fact]
    public void Listeners_come_before_what_all_menus_do()
    {
        var menu = Menu<First>(("a", 100, 100), ("b", 300, 100));
        var listener = new UIActionListener { action = UIAction.Cancel };
        menu.Object.Child("b")!.Add(listener);
        listener.fired += () => pressed.Add("listener");
        menu.OpenMenu();
        Press(Key.Escape);
        Assert.Equal((true, "listener"), (menu.isOpen, pressed.Single()));
        listener.Enabled = false;
        Press(Key.Escape);
        Assert.False(menu.isOpen);
    }
}
