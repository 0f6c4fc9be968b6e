using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>A new player in the market, with the game's own server: both chests are free, and he has 50 gems.</summary>
public sealed class MarketMenuTests
{
    static long Gems => (long)DataManager.Player!.GetDiamond().count;

    static SuperUpgradeMenuShopContainer Market => SuperUpgradeMenuShopContainer.instance;

    static Play InMarket(string size)
    {
        var play = new Play("--size", size) { isHidden = true };
        play.WaitFor(static () => DataManager.Player is not null && TitleMenu.instance.isOpen);
        Market.OpenMenu();
        play.WaitFor(static () => Market.isOpen);
        play.Seconds(1);
        return play;
    }

    [Fact]
    public void A_second_press_opens_no_second_chest_and_buys_nothing_twice()
    {
        using var play = InMarket("960x480");
        play.Save("market/market");
        var chest = Market.Object.AllBelow<ShopTreasureChestInfo>().First();
        Assert.Equal(ShopBoxState.Open, chest.box.state);

        Press(chest.box);
        Press(chest.box);
        play.WaitFor(static () => ShopDrawCardUIMenu.instance.isOpen);
        Assert.Equal(1, chest.pool!.DrawCount);
        play.Seconds(0.3);
        play.Save("market/chest-opens");
        play.Seconds(2);
        play.Save("market/chest");
        Assert.Equal(ShopBoxState.NeedGold, chest.box.state);
        var (again, gems) = (ShopDrawCardUIMenu.instance.Object.AllBelow<ShopBoxInfo>().Single(), Gems);
        SetGems(50);    // there may have been some in the chest
        Press(again);    // 90 gems
        SetGems(gems);
        Assert.True(MessageBoxManagerUIMenu.instance.isOpen);
        play.Seconds(0.5);
        play.Save("market/too-few-gems");
        MessageBoxManagerUIMenu.instance.CloseMenu();
        SetGems(200);
        play.Press(Key.Enter);    // shows where the keys are
        play.Press(Key.Enter);
        Assert.Equal((false, 200, false), (ShopDrawCardUIMenu.instance.isOpen, Gems, chest.box.button.disabled));
        SetGems(gems);

        var coins = Market.Object.AllBelow<ShopResourceInfo>().First();
        var before = Gems;
        Press(coins.box);
        Press(coins.box);
        play.WaitFor(() => Gems < before && !coins.box.button.disabled);
        Assert.Equal(before - 20, Gems);
        play.Seconds(0.5);
        play.Save("market/bought");
        Assert.True(Market.isTop);    // coins fly to their purse without another press

        Press(chest.Object.Child("Chances")!.Get<UIClickable>()!);
        play.Seconds(0.5);
        play.Save("market/chances");
        PhysicalAdCanvas.Open();
        play.Seconds(0.5);
        play.Save("market/bread");

        void SetGems(long count)
        {
            DataManager.Player!.SetAttribute(PlayerChangeKind.Diamond, count);
            DataManager.changes++;
            play.Frames(2);
        }

        static void Press(object control) => (control as UIClickable ?? ((ShopBoxInfo)control).button).OnClick();
    }

    [Fact]
    public void A_double_click_that_closes_a_card_buys_nothing_below_it()
    {
        using var play = InMarket("960x540");
        var won = new Reward { Type = ERewardType.ItemType, Id = 2, RewardCount = 1, Item = new() { Uuid = 7, ConfigId = 2, Count = 1 } };
        RewardManager.Instance.Show(new() { Reward = { won } });
        play.Seconds(1);
        var chest = Market.Object.AllBelow<ShopTreasureChestInfo>().First();
        var button = (RectTransform)chest.box.button.Transform;
        for (var i = 0; i < 2; i++)
        {
            play.Click(button.TransformPoint(new(button.Rect.Centre, 0)).XY());
            play.Seconds(0.1);
        }
        play.Seconds(1);
        Assert.Equal((false, true, 0), (RewardManagerUIMenu.instance.isOpen, Market.isTop, chest.pool!.DrawCount));
    }

    [Fact]
    public void The_market_keeps_closed_if_its_answer_comes_on_the_way_to_an_island()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        Market.OpenMenu();
        CampaignMapUI.instance.Choose(ChartRoad.Goal(CampaignManager.Instance.GetCampaign()!));
        play.WaitFor(static () => IslandGameplayManager.Instance.currentIsland.Target is not null);
        Assert.False(Market.isOpen);
    }

    [Fact]
    public void A_hero_out_of_a_chest_shows_his_face()
    {
        const int halla = 7;
        using var play = InMarket("320x180");
        var menu = ShopDrawCardUIMenu.instance;
        Reward hero = new() { Type = ERewardType.HeroType, Id = halla, RewardCount = 1, Hero = new() { ConfigId = halla } },
            coins = new() { Type = ERewardType.ResourceType, Id = 1, RewardCount = 5, Resource = new() { ConfigId = 1, Count = 5 } };
        foreach (var won in (Reward[][])[[hero, coins], [coins, hero]])    // the next chest shows its things in the same places
        {
            menu.Show(Market.Object.AllBelow<ShopTreasureChestInfo>().First(), new() { Reward = { won } }, time: 1);
            play.Frames();
            Assert.Equal(Portraits.Of(halla), Assert.Single(menu.AllBelow<Portrait>()).likeness);
        }
    }

    [Fact]
    public void Words_that_explain_a_thing_go_with_the_screen_that_showed_it()
    {
        using var play = InMarket("320x180");
        var words = BaseItemManager.Instance.Object.Child("DesNode")!;
        BaseItemManager.Instance.Explain(Market.Object.AllBelow<ShopResourceInfo>().First(), "UI/COMMON/OK", "UI/COMMON/OK");
        Assert.True(words.Active);
        play.Press(Key.Escape);
        play.Seconds(0.5);
        Assert.Equal((false, false), (Market.isOpen, words.Active));
    }

    [Fact]
    public void The_market_keeps_closed_if_its_answer_comes_during_a_battle()
    {
        using var play = Play.OnIsland(level: 0, hasRaiders: false);
        Market.OpenMenu();
        play.Seconds(1);
        Assert.False(Market.isOpen);

        // A payment that is confirmed now opens no card over the fight
        var paid = new Reward { Type = ERewardType.ItemType, Id = 2, RewardCount = 1, Item = new() { Uuid = 7, ConfigId = 2, Count = 1 } };
        RewardManager.Instance.ApplyRewards(new() { Reward = { paid } }, showMenu: true);
        play.Seconds(1);
        Assert.Equal((1, false), (DataManager.Player!.CountItems(2), RewardManagerUIMenu.instance.isOpen));
    }
}
