using System.Globalization;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Gifts for watching films. A film counts when the network that shows it says so, or when the player has bought the right to skip it;
/// the game's own word is not enough.
/// </summary>
static class Films
{
    /// <summary>Milliseconds by which a film may come early, since the game waits in whole seconds.</summary>
    const int early = 1000;

    public static AdvertInfoList ToMessage(Player player) => new()
    {
        Advert = { player.films.Keys.Select(film => ToMessage(player, film)) },
        RemainLookCount = player.filmPoints,
        TodayClaimTimes = player.today.filmGifts,
    };

    static AdvertInfo ToMessage(Player player, int film) =>
        new() { Id = film, LookCount = player.today.films.GetValueOrDefault(film), LastLookTime = player.films[film].lastWatched };

    public static IMessage? Skip(Turn turn, SkipAdvertRequest request)
    {
        if (!turn.Has(PrivilegeKind.SkipAD)) throw new Refusal(Reason.NoFilm);
        Watched(turn, request.AdvertId, request.Param);
        return null;
    }

    /// <summary>Takes over what the network says that the player has seen.</summary>
    /// <param name="time">When he has seen it. The same film isn't reported twice.</param>
    public static void Report(Turn turn, int id, string context, long time)
    {
        if (turn.player.films.TryGetValue(id, out var film) && time <= film.lastWatched) throw new Refusal(Reason.NoFilm);
        Watched(turn, id, context);
    }

    /// <summary>Owes the player the gift of a film, if it may be watched now.</summary>
    /// <param name="context">The island, for films that belong to a battle.</param>
    public static void Watched(Turn turn, int id, string context)
    {
        var player = turn.player;
        if (AdInfo.Instance.Find(id) is not { Available: > 0 } row) throw new Refusal(Reason.NoFilm);
        var film = player.films.GetOrAdd(id);
        var today = player.today.films.GetValueOrDefault(id);
        if ((row.MaxTimes > 0 && today >= row.MaxTimes) || !turn.IsOver(film.lastWatched, row.CD * 1000L - early))
            throw new Refusal(Reason.NoFilm);
        if (film.isOwed)
        {
            GiveForgotten(turn, id);
            turn.pushes.Add(("push.init", Newcomers.Describe(turn)));
        }
        player.today.films[id] = today + 1;
        player.filmPoints++;
        (film.lastWatched, film.isOwed) = (turn.now, true);
        film.island = int.TryParse(context, NumberStyles.None, CultureInfo.InvariantCulture, out var island) ? island : 0;
        turn.pushes.Add(("push.advertInfo", new AdvertInfoPush { Advert = ToMessage(player, id) }));
    }

    public static LookAdvertInfo Take(Turn turn, GetAdvertPushInfo request)
    {
        var player = turn.player;
        if (!player.films.TryGetValue(request.AdId, out var film) || !film.isOwed) throw new Refusal(Reason.FilmNotSeen);
        film.isOwed = false;
        Tasks.Advance(turn, TaskType.WatchAd, 1);

        var info = new AdvertInfoPush { Advert = ToMessage(player, request.AdId), RewardList = new RewardList() };
        var row = AdInfo.Instance.Find(request.AdId)!;
        var number = row.RewardParams[0];
        switch (row.RewardType)
        {
            case FilmGift.Parcel:
                info.RewardList = turn.Give([number]);
                break;
            case FilmGift.Attack:
                player.attackBonus = number;
                break;
            case FilmGift.NewTask:
                Tasks.RenewDone(turn);
                break;
            case FilmGift.MoreSpoils:
                info.RewardList = Battles.TakeSpoils(turn, times: number);
                break;
            case FilmGift.Morale:
                foreach (var hero in player.heroes)
                {
                    Heroes.SetMood(turn, hero, Heroes.Mood(turn, hero) + number);
                    info.HeroMorale[hero.uuid] = Heroes.Mood(turn, hero);
                }
                break;
            case FilmGift.MoreCoins:
                info.RewardList = turn.Give(Islands.EmptyVillages(turn, times: number));
                break;
            case FilmGift.SkippedBattle:
                info.RewardList = Battles.WinWithoutFighting(turn, film.island);
                turn.pushes.Add(("push.init", Newcomers.Describe(turn)));    // how far the pass has come
                break;
        }
        return new LookAdvertInfo { Info = info };
    }

    /// <summary>
    /// Gives what films have brought to a player whose game has ended before it could ask. For parcels it still asks, to show what is in
    /// them.
    /// </summary>
    public static void GiveForgotten(Turn turn)
    {
        foreach (var (id, film) in turn.player.films)
            if (film.isOwed && AdInfo.Instance.Find(id) is { RewardType: not FilmGift.Parcel }) GiveForgotten(turn, id);
    }

    static void GiveForgotten(Turn turn, int id)
    {
        try { Take(turn, new GetAdvertPushInfo { AdId = id }); }
        catch (Refusal) { }     // it may have been for something that is no longer possible
    }

    /// <summary>Gems for every few films, a few times a day.</summary>
    public static ReceiveLookAdRewardResponse TakeGems(Turn turn)
    {
        var player = turn.player;
        var gift = ConfigInfo.Of(Setting.FilmsForGems);
        var (films, gems, aDay) = (gift[0], gift[1], gift[2]);
        if (player.today.filmGifts >= aDay || player.filmPoints < films) throw new Refusal(Reason.NothingToTake);
        player.today.filmGifts++;
        player.filmPoints -= films;
        return new ReceiveLookAdRewardResponse { RewardList = turn.Give([Thing.Resource(ResourceId.Diamond, gems)]) };
    }
}
