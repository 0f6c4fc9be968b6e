using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Pictures of the handbook, for people to look at.</summary>
[Trait("Category", "Pictures")]
public sealed class HandBookPictures
{
    [Fact]
    public void The_handbook()
    {
        Settings.Open(null);
        using var play = new Play("--size", "1080x540") { isHidden = true };
        play.OpenChart();
        play.Save("handbook/chart");
        var player = DataManager.Player!;
        foreach (var (ribbon, count) in ((int, int)[])[(16, 8), (17, 13), (18, 20), (19, 2), (20, 11), (22, 5)])
            player.UpdateItem(new() { Uuid = 1000 + ribbon, ConfigId = ribbon, Count = count });
        player.UpdateItem(new() { Uuid = 1101, ConfigId = 101, Count = 1 });
        DataManager.changes++;
        HandBookUI.instance.OpenMenu();
        play.Seconds(1.5);
        play.Save("handbook/owned");
        foreach (var (hero, name) in ((int, string)[])[(6, "island"), (12, "ribbons"), (8, "call")])
        {
            HandBookUI.instance.Select(hero, HandBookPage.Hero);
            play.Seconds(1.5);
            play.Save($"handbook/{name}");
        }
        HandBookUI.instance.CloseMenu();
        SuperUpgradeMenu.instance.OpenMenu();
        play.Seconds(1.5);
        play.Save("handbook/training");
        HandBookManager.OpenAt(1, HandBookPage.Equip);
        play.Seconds(1.5);
        play.Save("handbook/gear");
    }
}
