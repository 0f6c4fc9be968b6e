using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The card that says where something is to be found, as a new player meets it on the chart.</summary>
public sealed class ItemObtainTests
{
    const int eira = 1;

    static UIClickable Way(int place) => ItemObtainUI.instance.Object.AllBelow<ItemObtainPoolCell>()[place].Get<UIClickable>()!;

    [Fact]
    public void Ways_lead_there_once_they_are_open()
    {
        using var play = new Play("--size", "320x180") { isHidden = true };
        play.OpenChart();
        NewsMenu.instance.OpenMenu();
        WarTokenUIMenu.instance.OpenMenu();
        HandBookUI.instance.OpenMenu();
        ItemObtainUI.ShowObtainUI(eira, HandBookPage.Hero);    // her ribbons come from islands and from the market
        play.Seconds(0.5);
        Assert.Equal([false, true], Enumerable.Range(0, 2).Select(static place => Way(place).disabled));
        Way(1).OnClick();
        Assert.Same(ItemObtainUI.instance, UIManager.Instance.topMenu);
        Way(0).OnClick();
        Assert.Same(CampaignMapUI.instance, UIManager.Instance.topMenu);

        Conquest.Win(3, play.WaitFor);
        ItemObtainUI.ShowObtainUI(eira, HandBookPage.Hero);
        Assert.False(Way(1).disabled);
        Way(1).OnClick();
        play.WaitFor(static () => SuperUpgradeMenuShopContainer.instance.isOpen);
        HandBookUI.instance.OpenMenu();    // from the market, into which the way leads back
        ItemObtainUI.ShowObtainUI(eira, HandBookPage.Hero);
        Way(1).OnClick();
        Assert.Same(SuperUpgradeMenuShopContainer.instance, UIManager.Instance.topMenu);

        const int horn = 1, itsIsland = 7;
        foreach (var (isWon, ways) in ((bool, int)[])[(false, 2), (true, 1)])
        {
            DataManager.Player!.UpdateLevels([new() { StoryId = itsIsland, IsWin = isWon }]);
            ItemObtainUI.ShowObtainUI(horn, HandBookPage.Equip);
            play.Frames();
            Assert.Equal(ways, ItemObtainUI.instance.Object.AllBelow<ItemObtainPoolCell>().Count);
        }

        const int silverKey = 3, itsDay = 2;
        foreach (var (day, ways) in ((int, int)[])[(itsDay - 1, 3), (itsDay, 2)])
        {
            DataManager.Player!.signIn.receivedDays.Add(day);
            ItemObtainUI.ShowObtainUI(silverKey, HandBookPage.Item);
            play.Frames();
            Assert.Equal(ways, ItemObtainUI.instance.Object.AllBelow<ItemObtainPoolCell>().Count);
        }
    }
}
