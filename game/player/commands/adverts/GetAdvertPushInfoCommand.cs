using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Fetches what a film has brought.</summary>
/// <param name="begunAt">When the player began to watch it, in the server's time.</param>
public sealed class GetAdvertPushInfoCommand(Film film, long begunAt)
    : ReplyCommand<LookAdvertInfo>("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = (int)film, LookTime = begunAt })
{
    /// <summary>The server's code for a film of which the network hasn't told it yet.</summary>
    public const int notKnownYet = 10003;

    /// <summary>Whether no screen waits for the gift any more, as after a new start of the game.</summary>
    public bool isForgotten { get; init; }

    protected override void Apply(LookAdvertInfo reply)
    {
        var player = DataManager.Player!;
        player.adverts.UpdateAdvert(reply.Info.Advert);
        player.AddTaskProgress(TaskType.WatchAd, 1);
        foreach (var (hero, morale) in reply.Info.HeroMorale) player.FindHarbinger(hero)?.SetVitality(morale);
        // What a skipped battle brings is the player's once he takes it.
        if (film == Film.SkippedBattle) player.NotifyChanged(PlayerChangeKind.SkipBattleReward, reply.Info.RewardList, 0);
        // The barrel shows itself what was inside, and so do the screens that ask for other gifts than parcels.
        else RewardManager.Instance.ApplyRewards(reply.Info.RewardList,
            showMenu: (isForgotten || film != Film.Barrel) && AdInfo.Instance.Find(film) is { RewardType: FilmGift.Parcel });
        if (film != Film.StrongerBlows) return;
        player.isAttackBoosted = true;
        player.NotifyChanged(PlayerChangeKind.AdAttack, 0, 0);
    }

    protected override void OnError(Error? error)
    {
        if (error is not { Code: notKnownYet }) base.OnError(error);
    }
}
