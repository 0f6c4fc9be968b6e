using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>The screen that tells what the villages have sent.</summary>
public sealed class HarvestTests() : ScreenTest<CampaignMapOnHookContainer>(CampaignMapOnHookContainer.Build())
{
    [Theory]
    [InlineData(0, "+1.2/h")]
    [InlineData(500, "+1.8/h")]
    public void Each_kind_of_house_tells_its_share(int prosperity, string income)
    {
        DataManager.Player!.GetProsperity().count = prosperity;
        DataManager.Player.OnStoryInfo(new() { HouseInfo = { new HouseInfo { Type = 1, Count = 3 } } });
        screen.OpenMenu();

        var row = Part("Card").GetBelow<CampaignMapOnHookContainerHouseInfo>()!;
        Assert.Equal(["×3", income], row.AllBelow<Label>().Select(static label => label.Value));
    }

    /// <summary>Whoever can have it three times has a narrower button for it.</summary>
    [Fact]
    public void The_words_on_the_button_keep_clear_of_a_large_harvest()
    {
        scene.Add(new SceneObject("Films") { new ADManager() });
        DataManager.Instance.SyncRechargeData([new() { RechargeId = Recharges.monthCard, ExpireTime = ServerClock.NowMs + 60_000 }]);
        DataManager.Player!.OnStoryInfo(new() { AllGoldCount = 12_345 });
        screen.OpenMenu();
        Frames();

        Assert.True(Part("Card/Triple").Active);
        var words = Part("Card/Buy/Face/Content/Offer/Words");
        Assert.InRange(((RectTransform)words.Transform).Size.X, words.Get<Label>()!.PreferredWidth, float.MaxValue);
    }
}
