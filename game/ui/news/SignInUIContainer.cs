using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>The seven loaves: gifts for the first seven days on which the player comes. They wait for him.</summary>
public sealed class SignInUIContainer : PlayerScreen
{
    const int dayOfReview = 2;
    const float inset = 52, top = 108, gap = 16;

    static readonly Vector2 cell = new(180, 144);

    readonly OneRequest request = new();
    readonly SignInDayCell[] cells = new SignInDayCell[Limits.giftDays];

    /// <summary>Heard when the player has seen the gift of his second day: by then he can say how he likes the game.</summary>
    public static event Action? canBeReviewed;

    public static SceneObject Build()
    {
        const int inARow = 3;
        var menu = new SignInUIContainer { TopResource = true, beginsAtLamp = true };
        var days = new SceneObject("Days", Place.All());
        for (var i = 0; i < menu.cells.Length; i++)
        {
            var place = i < menu.cells.Length - 1
                ? Place.At(inset + i % inARow * (cell.X + gap), top + i / inARow * (cell.Y + gap), cell.X, cell.Y)
                : Place.At(inset + inARow * (cell.X + gap), top, 268, 2 * cell.Y + gap);
            days.Add(SignInDayCell.Build(place, i + 1, menu.ClaimAll, out menu.cells[i]));
        }
        return Screens.Dialog("Gifts", menu, new(960, 464),
            Panels.Title("GIFTS/TITLE", 800, top: 16), days);
    }

    public override void OpenMenu()
    {
        base.OpenMenu();
        new SevenDayInfoCommand().Send();
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;
        base.CloseMenu();
        if (DataManager.Player is { signIn.loginDay: dayOfReview }) canBeReviewed?.Invoke();
    }

    protected override void Show(PlayerData player)
    {
        var first = player.signIn.ClaimableDays.FirstOrDefault();
        for (var day = 1; day <= cells.Length; day++)
        {
            var state = player.signIn.receivedDays.Contains(day) ? SignInDayCell.State.Awarded
                : day <= player.signIn.loginDay ? SignInDayCell.State.CanClaim : SignInDayCell.State.CantAward;
            cells[day - 1].Show(RewardManager.ThingsIn(SevenDayInfo.Instance.Find(day)!.reward)[0], state, leads: day == first);
        }
    }

    void ClaimAll() => ClaimNext(new(), isNews: false);

    /// <summary>Takes the gifts of all days that have come, one after the other. Then one card shows them all.</summary>
    void ClaimNext(RewardList taken, bool isNews)
    {
        if (DataManager.Player?.signIn.ClaimableDays.FirstOrDefault() is not (> 0 and var day))
        {
            if (isNews && taken.Reward.Count == 1) Introduce(taken.Reward[0]);
            else RewardManager.Instance.Show(taken);
            return;
        }
        var command = new ReceiveSevenDayRewardCommand(day);
        command.onFailure = _ =>
        {
            RewardManager.Instance.Show(taken);
            new SevenDayInfoCommand().Send();
        };
        command.callback = reply =>
        {
            taken.Reward.AddRange(reply.RewardList?.Reward ?? []);
            ClaimNext(taken, command.isNews);
        };
        request.Send(command);
    }

    static void Introduce(Reward gift)
    {
        if (gift.Hero is { } hero) NewHeroGetUI.Instance.ShowHero(hero.ConfigId);
        else NewHeroGetUI.Instance.ShowItem(gift.Item.ConfigId, (int)gift.RewardCount);
    }
}
