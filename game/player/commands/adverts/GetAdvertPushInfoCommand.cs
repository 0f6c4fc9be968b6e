using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Fetches what a film has brought.</summary>
/// <param name="begunAt">When the player began to watch it, in the server's time.</param>
public sealed class GetAdvertPushInfoCommand(int film, long begunAt)
    : ReplyCommand<LookAdvertInfo>("advert.getAdvertPushInfo", new GetAdvertPushInfo { AdId = film, LookTime = begunAt })
{
    /// <summary>The server's code for a film of which the network hasn't told it yet.</summary>
    public const int notKnownYet = 10003;

    /// <summary>The kind of gift that is shown like any parcel. The screens that ask for other gifts show them in their own way.</summary>
    const int parcel = 1;

    /// <summary>The film that opens the market's barrel, which shows itself what was inside.</summary>
    const int barrelFilm = 1;

    /// <summary>The film that makes the next blows stronger, and the one that stands for a battle.</summary>
    const int attackFilm = 4, skippingFilm = 13;

    /// <summary>Whether no screen waits for the gift any more, as after a new start of the game.</summary>
    public bool isForgotten { get; init; }

    protected override void Apply(LookAdvertInfo reply)
    {
        var player = DataManager.Player!;
        player.adverts.UpdateAdvert(reply.Info.Advert);
        player.AddTaskProgress(TaskType.WatchAd, 1);
        foreach (var (hero, morale) in reply.Info.HeroMorale) player.FindHarbinger(hero)?.SetVitality(morale);
        // What a skipped battle brings is the player's once he takes it.
        if (film == skippingFilm) player.NotifyChanged(PlayerChangeKind.SkipBattleReward, reply.Info.RewardList, 0);
        else RewardManager.Instance.ApplyRewards(reply.Info.RewardList,
            showMenu: (isForgotten || film != barrelFilm) && AdInfo.Instance.Find(film) is { RewardType: parcel });
        if (film != attackFilm) return;
        player.isAttackBoosted = true;
        player.NotifyChanged(PlayerChangeKind.AdAttack, 0, 0);
    }

    protected override void OnError(Error? error)
    {
        if (error is not { Code: notKnownYet }) base.OnError(error);
    }
}
