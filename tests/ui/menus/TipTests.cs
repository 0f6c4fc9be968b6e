using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class TipTests : MenuTest
{
    readonly SceneObject tip;
    readonly Label words;

    public TipTests()
    {
        canvas.Add(new SceneObject("Game", new RectTransform().Fill()) { new GameSetup(), TipManager.Build(), TipsManagerUIMenu.Build() });
        tip = TipManager.Instance.Object.Child("Container/Image")!;
        words = tip.Child("Text")!.Get<Label>()!;
    }

    string? Shown => tip.Active ? words.Value : null;

    [Fact]
    public void One_tip_is_shown_at_a_time_and_goes_by_itself()
    {
        TipManager.Instance.ShowTip("The film did not start");
        TipManager.Instance.ShowTip("Another one");
        Frames(30);
        Assert.Equal("The film did not start", Shown);
        Assert.Equal(words.PreferredWidth + 60, RectOf(tip).Size.X, 0.5f);
        Frames(60);
        Assert.Null(Shown);
        TipManager.Instance.ShowTip("Another one");
        Assert.Equal("Another one", Shown);
    }

    [Fact]
    public void A_stop_of_the_trail_says_that_its_gifts_were_taken()
    {
        var stop = WarTokenUIMenuRewardItem.Build(static _ => { }).Object;
        stop.Child("Take")!.Active = false;
        canvas.Add(stop);
        Click(stop.Child("Taken")!);
        Assert.Equal(["You have taken that already"], Notices);
    }

    /// <summary>The lines that are seen now, in the order in which they came.</summary>
    static string[] Notices => [.. TipsManagerUIMenu.Instance.AllBelow<Label>().Select(static words => words.Value)];

    [Fact]
    public void Notices_come_side_by_side_and_go_by_themselves_even_in_a_pause()
    {
        Time.Scale = 0;
        var notices = TipsManagerUIMenu.Instance;
        notices.ShowTip(new Words("LOADOUT/BREAD_IN").With("Minutes", "5"));
        Frames(30);
        LoginHub.ShowNotice!("Error/8", NoticeStyle.Purchase);
        Frames(2);
        Assert.Equal([new Words("LOADOUT/BREAD_IN").With("Minutes", "5").ToString(), new Words("Error/8").ToString()], Notices);
        var lines = notices.AllBelow<TipsManagerContentInfo>().ToArray();
        Assert.Equal([false, true], lines.Select(static line => line.Object.Child("Purchase")!.Active));
        Assert.Equal(0, RectOf(lines[0].Object).AnchoredPosition.Y, 1f);
        Frames(125);
        Assert.Equal([new Words("Error/8").ToString()], Notices);
        Frames(30);
        Assert.Empty(Notices);
        notices.ShowTip("Error/8");
        Assert.Equal([new Words("Error/8").ToString()], Notices);
        Time.Scale = 1;
    }

    [Fact]
    public void Whoever_waits_for_the_player_to_read_goes_on_even_in_a_paused_game()
    {
        var isRead = false;
        Time.Scale = 0;
        LoginHub.ShowTipText!("Somebody else has signed in", () => isRead = true);
        Frames(75);
        Assert.False(isRead);
        Frames(15);
        Assert.True(isRead);
        Assert.Null(Shown);
        Time.Scale = 1;
    }
}
