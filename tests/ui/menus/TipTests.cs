using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class TipTests : MenuTest
{
    readonly SceneObject tip;
    readonly Label words;

    public TipTests()
    {
        canvas.Add(new SceneObject("Game", new RectTransform().Fill()) { new GameSetup(), TipManager.Build() });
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
        Assert.Equal("You have taken that already", Shown);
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
