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
}
