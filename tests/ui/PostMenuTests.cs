using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class PostMenuTests
{
    /// <summary>It stands in docs/screens.md for others to copy, so it has to do what it says, with the game's own server.</summary>
    [Fact]
    public void The_screen_to_copy_takes_a_letter_and_throws_it_away()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is { mail.Mails.Count: 1 } && TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var post = PostMenu.Build();
        NewsMenu.instance.Object.Parent!.Add(post);
        post.Get<PostMenu>()!.OnGameAwake();
        PostMenu.instance.OpenMenu();
        play.Seconds(1);
        play.Save("screens/example");

        var letter = post.GetBelow<ListRow>()!;
        Assert.True(letter.news.Active);
        letter.button.OnClick();
        play.WaitFor(() => !letter.news.Active);
        RewardManagerUIMenu.instance.CloseMenu();
        post.Child("Body/Bin")!.Get<UIClickable>()!.OnClick();
        play.WaitFor(() => !letter.Object.Active);
    }
}
