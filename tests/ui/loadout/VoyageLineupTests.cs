using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Who can go into the next battle of a voyage.</summary>
public sealed class VoyageLineupTests
{
    [Fact]
    public void Who_rests_is_listed_but_cant_be_chosen()
    {
        using var play = LineupPictures.BeginVoyage("320x180");
        var banner = LoadoutUI.instance.AllBelow<LoadoutUIListBanner>()[0];
        var (popup, first) = (LoadoutReplacePopup.instance, banner.hero);
        banner.button.OnClick();
        var resting = popup.AllBelow<LoadoutReplaceEntry>().Single(static entry => entry.hero is { CanFight: false });
        Assert.Equal(["Whoever has fought rests until tomorrow."], Notices);
        resting.button.OnClick();
        Assert.Equal((true, first), (popup.isOpen, banner.hero));
        banner.button.OnClick();    // a second time
        Assert.False(popup.isOpen);
        play.Seconds(1);
        Assert.Empty(Notices);
    }

    static IEnumerable<string> Notices =>
        IslandUIManager.Current.NotificationManager.AllBelow<IslandUINotification>().Select(static notice => notice.localizeTarget.Value);
}
