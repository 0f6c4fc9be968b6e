using Qel.UISystem;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The market of <c>docs/screens.md</c>.</summary>
public sealed class MarketMenu : UIScreen
{
    public int chests { get; private set; }

    public static SceneObject Build()
    {
        var menu = new MarketMenu();
        return Screens.Full("Market", menu, "TITLE/START",
            new SceneObject("Chest", Place.At(0, 0, 432, 848))
            {
                Panels.Sheet(Panels.largeRadius), Marks.Icon(Place.At(66, 120, 300, 300), "coin"),
                Controls.Button("Buy", Place.AtBottom(56, 60, 320, 104), "UI/COMMON/OK", menu.Buy, leads: true),
            });
    }

    void Buy() => chests++;
}

/// <summary>What a screen can do without a line of its own.</summary>
public sealed class NewScreenTests
{
    [Fact]
    public void A_screen_opens_answers_every_device_and_is_left_by_the_common_button()
    {
        using var play = new Play("--size", "1080x540") { isHidden = true };
        play.Until(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var screen = MarketMenu.Build();
        TitleMenu.instance.Object.Parent!.Parent!.Add(screen);
        screen.Get<MarketMenu>()!.OnGameAwake();
        var menu = MarketMenu.instance;
        menu.OpenMenu();
        play.Seconds(0.5);
        play.Save("menus/market");
        play.Click(screen.Child("Body/Chest/Buy")!.Transform.Position.XY());
        Assert.Equal(1, menu.chests);
        play.Press(Key.Enter);    // shows the focus
        play.Press(Key.Enter);
        Assert.Equal(2, menu.chests);
        play.Click(Scenes.First<UICommonBackButton>()!.Transform.Position.XY());
        Assert.False(menu.isOpen);
        play.Seconds(0.5);
        Assert.True(TitleMenu.instance.isTop && !screen.Active);
    }
}
