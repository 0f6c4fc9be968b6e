using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A new player in the market, with the game's own server: both chests are free, and he has 50 gems.</summary>
public sealed class MarketMenuTests
{
    static long Gems => (long)DataManager.Player!.GetDiamond().count;

    static SuperUpgradeMenuShopContainer Market => SuperUpgradeMenuShopContainer.instance;

    [Fact]
    public void A_second_press_opens_no_second_chest_and_buys_nothing_twice()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.instance.isOpen);
        Market.OpenMenu();
        play.WaitFor(static () => Market.isOpen);
        play.Seconds(1);
        play.Save("market/market");
        var chest = Market.Object.AllBelow<ShopTreasureChestInfo>().First();
        Assert.Equal(ShopBoxState.Open, chest.box.state);

        Press(chest.box);
        Press(chest.box);
        play.WaitFor(static () => ShopDrawCardUIMenu.instance.isOpen);
        Assert.Equal((50, 1), (Gems, chest.pool!.DrawCount));
        play.Seconds(0.3);
        play.Save("market/chest-opens");
        play.Seconds(2);
        play.Save("market/chest");
        Assert.Equal(ShopBoxState.NeedGold, chest.box.state);
        var again = ShopDrawCardUIMenu.instance.Object.AllBelow<ShopBoxInfo>().Single();
        Press(again);    // 90 gems
        Assert.True(MessageBoxManagerUIMenu.instance.isOpen);
        play.Seconds(0.5);
        play.Save("market/too-few-gems");
        MessageBoxManagerUIMenu.instance.CloseMenu();
        ShopDrawCardUIMenu.instance.CloseMenu();

        var coins = Market.Object.AllBelow<ShopResourceInfo>().First();
        var before = Gems;
        Press(coins.box);
        Press(coins.box);
        play.WaitFor(() => Gems < before && !coins.box.button.disabled);
        Assert.Equal(before - 20, Gems);
        play.Seconds(0.5);
        play.Save("market/bought");
        Assert.True(RewardManagerUIMenu.instance.isOpen);
        RewardManagerUIMenu.instance.CloseMenu();

        Press(chest.Object.Child("Chances")!.Get<UIClickable>()!);
        play.Seconds(0.5);
        play.Save("market/chances");
        PhysicalAdCanvas.Open();
        play.Seconds(0.5);
        play.Save("market/bread");

        static void Press(object control) => (control as UIClickable ?? ((ShopBoxInfo)control).button).OnClick();
    }

    [Fact]
    public void The_market_keeps_closed_if_its_answer_comes_during_a_battle()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: false);
        Market.OpenMenu();
        play.Seconds(1);
        Assert.False(Market.isOpen);
    }
}
