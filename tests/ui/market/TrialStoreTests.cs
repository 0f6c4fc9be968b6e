using Proto;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The market where films can be seen and gems bought, as developers can have it.</summary>
public sealed class TrialStoreTests : IDisposable
{
    static long Amount(PlayerChangeKind kind) => DataManager.Player!.TryGetAttribute(kind, out var value) ? (long)(ResourceData)value : 0;

    static long Gems => Amount(PlayerChangeKind.Diamond);

    public TrialStoreTests() => Set("1");

    static void Set(string value) => ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.HAS_TRIAL_STORE, value);

    [Fact]
    public void A_film_opens_the_barrel_and_whatever_was_paid_for_comes_once()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.WaitFor(static () => ADManager.Instance.HasFilms && TitleMenu.instance.isOpen);
        var market = SuperUpgradeMenuShopContainer.instance;
        market.OpenMenu();
        play.WaitFor(() => market.isOpen);
        play.Seconds(1);
        play.Save("market/market-with-films");

        var barrel = market.Object.AllBelow<ShopTreasureChestInfo>().Last();
        barrel.box.button.OnClick();
        barrel.box.button.OnClick();
        play.WaitFor(static () => ShopDrawCardUIMenu.instance.isOpen);
        play.Seconds(2);
        play.Save("market/barrel");
        Assert.Equal(2, ADManager.TimesLeft(Film.Barrel));
        Assert.True(barrel.box.button.disabled);    // for five minutes
        ShopDrawCardUIMenu.instance.CloseMenu();
        AssertClosed("The film did not start");
        var dot = barrel.box.Object.Child("News")!;
        Assert.False(dot.Active);
        DataManager.Player!.adverts.UpdateAdvert(new() { Id = 1, LookCount = 1 });    // as if five minutes had passed
        play.Seconds(1.1);
        Assert.Equal((true, false), (dot.Active, barrel.box.button.disabled));
        DataManager.Player.adverts.UpdateAdvert(new() { Id = 1, LookCount = 3 });
        play.Frames();
        AssertClosed("No films left today");

        void AssertClosed(string why)
        {
            barrel.box.button.OnClick();
            Assert.Contains(why, TipsManagerUIMenu.Instance.AllBelow<Label>().Select(static label => label.Value));
        }

        ShopRechargeDiamondsUIMenu.instance.OpenMenu();
        play.Seconds(0.5);
        play.Save("market/gems");
        var pack = ShopRechargeDiamondsUIMenu.instance.Object.AllBelow<ShopRechargeDiamondsItem>().First();
        var gems = Gems;
        pack.Object.Child("Buy")!.Get<UIClickable>()!.OnClick();
        pack.Object.Child("Buy")!.Get<UIClickable>()!.OnClick();
        play.WaitFor(() => Gems > gems);
        play.Seconds(1);
        Assert.Equal(gems + 60, Gems);

        var card = ShopRechargeDiamondsUIMenu.instance.Object.AllBelow<ShopRechargeDiamondsItem>().ElementAt(6);
        card.Object.Child("Buy")!.Get<UIClickable>()!.OnClick();
        play.WaitFor(static () => PrivilegeManager.HasGemsToday);
        play.Frames(2);
        var news = TopCommonResource.instance!.Object.Child("gem/News")!;
        Assert.True(news.Active);
        play.Seconds(3);    // until the thanks for the card have gone
        play.Save("market/gems-of-the-day");
        gems = Gems;
        card.Object.Child("Today")!.Get<UIClickable>()!.OnClick();
        play.WaitFor(static () => !PrivilegeManager.HasGemsToday);
        Assert.Equal(gems + 30, Gems);
        play.Frames(2);
        Assert.False(news.Active);
        play.Seconds(0.5);
        play.Save("market/month-card");

        // A card ends without a word from the server
        DataManager.Instance.UpdateRechargeData(new() { RechargeId = Recharges.monthCard, ExpireTime = ServerClock.NowMs + 2000 });
        DataManager.changes++;
        play.Frames(2);
        var gift = card.Object.Child("Today")!;
        Assert.Equal((true, true), (news.Active, gift.Active));
        play.WaitFor(static () => !PrivilegeManager.HasGemsToday);
        play.Seconds(1.1);
        Assert.Equal((false, false), (news.Active, gift.Active));

        PhysicalAdCanvas.Open();
        play.Seconds(0.5);
        play.Save("market/bread-with-films");

        // The season's pass can be ordered while a gift of its trail is on the way
        DataManager.Player.UpdateLevels([new() { StoryId = 1, IsWin = true }, new() { StoryId = 2, IsWin = true }]);
        NewsMenu.instance.OpenMenu();
        play.Seconds(0.5);
        var trail = NewsMenu.instance.GetBelow<WarTokenUI>()!;
        Click(trail.Reached!, "Take");
        Click(trail, "Pass");
        Click(MessageBoxManagerUIMenu.instance, "Right");
        play.WaitFor(static () => PlayerData.HasSeniorPass);
    }

    static void Click(Component under, string name) =>
        under.AllBelow<UIClickable>().First(button => button.Name == name).OnClick();

    [Fact]
    public void One_film_stands_for_a_battle_and_another_doubles_its_spoils()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        Conquest.Win(1, play.WaitFor);
        CampaignMapUI.instance.Choose(CampaignManager.Instance.GetCampaign()!.levels[0]);
        play.WaitFor(static () => LoadoutUI.hasInstance && LoadoutUI.instance.isOpen);
        DataManager.Player!.SetSkipBattleUsed(Proto.ConfigInfo.Of(Proto.Setting.SkippedBattles)[0]);
        Click(LoadoutUI.instance, "Skip");
        play.WaitFor(static () => LoadoutRewardUI.instance.isOpen);
        var coins = Amount(PlayerChangeKind.Gold);
        var purse = TopCommonResource.instance!.Object.Child("coin")!;
        Assert.False(purse.Active);    // a line-up needs the bread alone
        Click(LoadoutRewardUI.instance, "Twice");
        play.WaitFor(() => Amount(PlayerChangeKind.Gold) > coins);
        Assert.All(RewardManagerUIMenu.instance.AllBelow<BaseItemPoolItem>(), static cell => Assert.True(cell.m_DoubleObj!.Active));
        Assert.Contains(RewardManagerUIMenu.instance.AllBelow<BaseItemPoolItem>(), cell =>
            cell.m_CountLB.Value == $"{Amount(PlayerChangeKind.Gold) - coins}");
        play.Until(() => purse.Active);
        play.Seconds(0.4);
        play.Save("loadout/coins-fly");
        RewardManagerUIMenu.instance.CloseMenu();    // with a ribbon among the spoils it stays until somebody presses
        play.Until(() => !purse.Active);
    }

    [Fact]
    public void A_chest_lies_ashore_on_the_chart_until_it_has_been_opened()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.OpenChart();
        var shore = CampaignMapUI.instance.GetBelow<FindBoxManager>()!;
        var chest = shore.m_UIboxCollider2;
        play.WaitFor(() => chest.ActiveInScene);
        play.Save("market/chart");
        chest.Get<UIClickable>()!.OnClick();
        play.Seconds(0.5);
        var coins = Amount(PlayerChangeKind.Gold);
        FindBoxContainer.instance.m_findBoxUI.watchAdButton.OnClick();
        play.WaitFor(() => Amount(PlayerChangeKind.Gold) == coins + 100);
        play.Frames(2);
        Assert.False(chest.Active);
        Assert.True(shore.m_UIboxCollider1.ActiveInScene);

        // Developers take the other one away with a key, and bring it back
        RewardManagerUIMenu.instance.CloseMenu();
        FindBoxContainer.instance.CloseMenu();
        foreach (var (isDebug, isThere) in ((string, bool)[])[("0", true), ("1", false), ("1", true)])
        {
            ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.IS_DEBUG, isDebug);
            play.Press(Key.I);
            Assert.Equal(isThere, shore.m_UIboxCollider1.ActiveInScene);
        }
    }

    public void Dispose()
    {
        Set("");
        ConfigReader.Instance.SetValue(ClientConstants.SETTING, ClientConstants.IS_DEBUG, "0");
        PlatformSdk.Pay = null;
    }
}
