namespace Varnhold.Skerrywar.Server;

/// <summary>A day begins at midnight UTC for everybody.</summary>
static class Days
{
    const long length = 86_400_000;

    public static long Of(long time) => time / length;

    public static long Start(long day) => day * length;

    /// <summary>A clock that was so many days ahead has been put right. One that is less ahead may only go wrong now and then.</summary>
    const int farAhead = 3;

    /// <summary>
    /// The game is younger than this day. A clock that stands before it has lost its battery, and goes right once it has asked others.
    /// </summary>
    static readonly long first = Of(new DateTimeOffset(2026, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds());

    /// <summary>
    /// Starts counting anew when the player is first heard of on a day. No day comes twice, however the clock is turned.
    /// </summary>
    public static void Begin(Turn turn)
    {
        var day = Of(turn.now);
        var last = turn.player.today.day;
        if (day <= last && (last - day < farAhead || day < first)) return;
        if (day < last)
        {
            turn.player.today.day = day;        // the next day is a new one again, this one is not
            Passes.ComeBack(turn);
            foreach (var purchase in turn.player.purchases.Values) purchase.lastGiftDay = Math.Min(purchase.lastGiftDay, day);
            return;
        }
        turn.player.today = new Today { day = day };
        turn.player.daysPlayed++;
        Passes.BeginDay(turn);
        Tasks.BeginDay(turn);
    }

    // The first seven days bring a gift each

    public static SevenDayInfoResponse Gifts(Turn turn) =>
        new() { LoginDay = turn.player.daysPlayed, ReceiveDay = { turn.player.signInDaysTaken } };

    public static ReceiveSevenDayRewardResponse TakeGift(Turn turn, ReceiveSevenDayRewardRequest request)
    {
        if (request.Day < 1 || request.Day > Math.Min(Limits.giftDays, turn.player.daysPlayed)) throw new Refusal(Reason.NothingToTake);
        if (turn.player.signInDaysTaken.Contains(request.Day)) throw new Refusal(Reason.TakenAlready);
        turn.player.signInDaysTaken.Add(request.Day);
        return new ReceiveSevenDayRewardResponse { RewardList = turn.Give(SevenDayInfo.Instance.Find(request.Day)!.reward.Take(1)) };
    }
}
