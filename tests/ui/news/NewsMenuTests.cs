using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>What awaits a new player, with the game's own server: a letter with a key, and the gift of the first day.</summary>
public sealed class NewsMenuTests
{
    const int silverKey = 3;

    static PlayerData Player => DataManager.Player!;

    [Fact]
    public void A_second_press_takes_nothing_twice()
    {
        using var play = new Play("--size", "320x160") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is { signIn.loginDay: 1, mail.Mails.Count: 1 });
        play.WaitFor(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        NewsMenu.instance.OpenMenu();
        play.Seconds(0.5);
        var take = NewsMenu.instance.Object.GetBelow<MailDetailUI>()!.button;
        take.OnClick();
        take.OnClick();
        play.WaitFor(static () => !Player.mail.HasUnreceivedMail());
        play.Seconds(0.5);
        Assert.Equal((1, 1), (Player.CountItems(silverKey), Player.mail.Mails.Count));
        take.OnClick();    // throws the letter away now
        play.WaitFor(static () => Player.mail.Mails.Count == 0);
        NewsMenu.instance.CloseMenu();

        SignInUIContainer.instance.OpenMenu();
        play.Seconds(0.5);
        var today = SignInUIContainer.instance.Object.AllBelow<SignInDayCell>().First();
        Assert.Equal(SignInDayCell.State.CanClaim, today.state);
        today.Get<UIClickable>()!.OnClick();
        today.Get<UIClickable>()!.OnClick();
        play.WaitFor(() => today.state == SignInDayCell.State.Awarded);
        play.Seconds(0.5);
        Assert.Equal(80, Player.GetGold().count);

        var questions = 0;
        void Ask() => questions++;
        SignInUIContainer.canBeReviewed += Ask;
        RewardManagerUIMenu.instance.CloseMenu();
        SignInUIContainer.instance.CloseMenu();
        Assert.Equal(0, questions);
        Player.signIn.ApplyInfo(new() { LoginDay = 2, ReceiveDay = { 1 } });
        SignInUIContainer.instance.OpenMenu();
        play.WaitFor(static () => Player.signIn.loginDay == 1);    // the server knows better
        Player.signIn.ApplyInfo(new() { LoginDay = 2, ReceiveDay = { 1 } });
        SignInUIContainer.instance.CloseMenu();
        SignInUIContainer.canBeReviewed -= Ask;
        Assert.Equal(1, questions);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_takes_gift_after_gift_with_a_key_throws_no_letter_away(bool comesFromBin)
    {
        using var play = new Play("--size", "960x540") { isHidden = true };
        Conquest.Win(3, play.WaitFor);
        play.WaitFor(static () => DataManager.Player is { mail.Mails.Count: 1 } && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var menu = NewsMenu.instance;
        menu.OpenMenu();
        play.Seconds(0.7);
        menu.Object.GetBelow<MailDetailUI>()!.button.OnClick();
        play.WaitFor(static () => !Player.mail.HasUnreceivedMail());
        play.Press(Key.Escape);
        menu.CloseMenu();
        play.Seconds(0.7);

        menu.OpenTasks();
        play.Seconds(0.7);
        for (var (i, after) = (0, 0); i < 200 && after < 3; i++)
        {
            if (comesFromBin && menu is { isTop: true, focus: { } gift })
            {
                var bin = menu.Object.AllBelow<UIClickable>().First(static control => control.Name == "Bin").navigable!;
                foreach (var control in (IUINavigable[])[bin, gift]) ReachTests.setFocus.Invoke(menu, [control]);
            }
            play.Press(Key.Enter);
            play.WaitFor(static () => LoadingManager.Instance.Requests.Count == 0);
            play.Seconds(0.7);
            if (!HasGifts()) after++;
        }
        Assert.False(HasGifts());
        Assert.Single(Player.mail.Mails);

        static bool HasGifts() =>
            TaskUIManager.IsDayTaskReceivable() || TaskUIManager.IsMainTaskReceivable() || TaskUIManager.HasReceivableWarTokenLevel();
    }

    [Fact]
    public void Who_tells_others_of_the_game_is_thanked_once()
    {
        var setting = ConfigReader.Instance.GetOrAddSection(ClientConstants.SETTING);
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is { signIn.loginDay: 1 } && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var review = ReviewUI.instance;
        EndSecondDay();
        Assert.False(review.isOpen);    // there is no store

        setting.Set(ClientConstants.CONFIG_OF_GOOGLE_REVIEW, "0");
        try
        {
            EndSecondDay();
            Assert.True(review.isOpen);
            play.Seconds(1);
            play.Save("news/review");
            var (button, gems) = (review.Object.Child("Card/Review")!.Get<UIClickable>()!, Player.GetDiamond().count);
            button.OnClick();
            play.Seconds(0.2);
            Assert.Equal(gems, Player.GetDiamond().count);
            button.OnClick();
            button.OnClick();
            play.WaitFor(() => !review.isOpen);
            Assert.True(Player.GetDiamond().count > gems);
            EndSecondDay();
            Assert.False(review.isOpen);
        }
        finally { setting.Set(ClientConstants.CONFIG_OF_GOOGLE_REVIEW, "1"); }

        void EndSecondDay()
        {
            SignInUIContainer.instance.OpenMenu();
            play.WaitFor(static () => Player.signIn.loginDay == 1);    // so the server says
            Player.signIn.ApplyInfo(new() { LoginDay = 2, ReceiveDay = { 1, 2 } });
            SignInUIContainer.instance.CloseMenu();
        }
    }
}
