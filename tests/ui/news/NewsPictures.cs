using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.UI;

namespace Tests.UI;

/// <summary>Letters, tasks, the trail and the first days' gifts.</summary>
[Trait("Category", "Pictures")]
public sealed class NewsPictures
{
    static readonly long now = DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    static PlayerMail Letter(long uuid, string title, int hours, bool isRead, params (int id, int count)[] gifts) => new()
    {
        Uuid = uuid, Title = title, SendTime = now - hours * 3_600_000L, IsReceive = isRead,
        Content = "You held our island when the ships came out of the fog.\nThe ovens are warm again.\nTake this with you.",
        RewardList = new()
        {
            Reward =
            {
                gifts.Select(static gift => new Reward { Type = ERewardType.ResourceType, Id = gift.id, RewardCount = gift.count }),
            },
        },
    };

    [Fact]
    public void What_awaits_a_player()
    {
        using var play = new Play("--size", "960x480") { isHidden = true };
        play.WaitFor(static () => DataManager.Player is { signIn.loginDay: 1, mail.Mails.Count: 1 });
        play.WaitFor(static () => TitleMenu.hasInstance && TitleMenu.instance.isOpen);
        var player = DataManager.Player!;
        NewsMenu.instance.OpenMenu();
        Save("letters-first");
        NewsMenu.instance.CloseMenu();
        play.Seconds(0.5);

        player.UpdateLevels([new StoryInfo { StoryId = 1, IsWin = true }, new StoryInfo { StoryId = 2, IsWin = true }]);
        player.mail.ReplaceAll([
            Letter(1, "From Hvitnes", 2, isRead: false, (1, 120), (3, 5)), Letter(2, "A new island", 26, isRead: false, (1, 10)),
            Letter(3, "Thank you", 70, isRead: true), Letter(4, "Winter is over", 190, isRead: true),
        ]);
        player.UpdateTasks([
            new() { TaskIndex = 1, TaskId = 104, TaskValue = 120, Timer = now + 25_000_000 },
            new() { TaskIndex = 2, TaskId = 201, TaskValue = 20, Timer = now + 25_000_000 },
            new() { TaskIndex = 3, TaskId = 302, TaskValue = 2, Timer = now + 25_000_000 },
        ]);
        player.UpdateWarToken(new() { Level = 12, Exp = 1510, ReceiveId = { Enumerable.Range(1, 11) }, EndTime = now + 12 * 86_400_000L });
        NewsMenu.instance.OpenMenu();
        Save("news");
        PlatformSdk.Pay = static (_, _, _, _, _) => { };    // with a store there is a pass to buy
        DataManager.changes++;
        Save("news-store");
        PlatformSdk.Pay = null;
        foreach (var (language, width, height) in ((string, int, int)[])[("German", 960, 720), ("Arabic", 1260, 540)])
        {
            Screen.SetSize(width, height);
            LocalizationHelpers.SetLanguage(language);
            DataManager.changes++;
            Save($"news-{language}");
        }
        Screen.SetSize(960, 480);
        LocalizationHelpers.SetLanguage("English");
        NewsMenu.instance.CloseMenu();

        player.signIn.ApplyInfo(new() { LoginDay = 3, ReceiveDay = { 1, 2 } });
        SignInUIContainer.instance.OpenMenu();
        play.Seconds(0.3);
        player.signIn.ApplyInfo(new() { LoginDay = 3, ReceiveDay = { 1, 2 } });
        DataManager.changes++;
        Save("gifts");

        void Save(string name)
        {
            play.Seconds(0.8);
            play.Save($"news/{name}");
        }
    }
}
