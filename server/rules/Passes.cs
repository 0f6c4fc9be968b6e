namespace Varnhold.Skerrywar.Server;

/// <summary>
/// The season's pass: each raider driven off counts, and each level brings a gift. Whoever has bought the pass gets a second one.
/// </summary>
static class Passes
{
    public static BattleTokenInfo ToMessage(Player player) => new()
    {
        Level = player.pass.level,
        Exp = player.pass.exp,
        EndTime = player.pass.ends,
        ReceiveId = { player.pass.taken },
        ReceiveSeniorId = { player.pass.seniorTaken },
    };

    /// <summary>Begins a new season when the old one is over. What was not taken comes by letter.</summary>
    public static void BeginDay(Turn turn)
    {
        var pass = turn.player.pass;
        if (turn.now < pass.ends) return;
        if (pass.ends > 0)
        {
            var left = WarTokenInfo.Instance._table.Where(row => row.number <= pass.level)
                .SelectMany(row => Untaken(turn.player, row)).SelectMany(turn.Open)
                .GroupBy(static thing => (thing.kind, thing.id))
                .Select(static same => same.First() with { count = same.Sum(static one => one.count) }).ToList();
            if (left.Count > 0) Mail.Send(turn, "season", left);
        }
        turn.player.pass = new Pass { ends = NextEnd(turn) };
    }

    static long NextEnd(Turn turn) => Days.Start(turn.player.today.day + Turn.Setting(Setting.Season));

    /// <summary>
    /// Puts the season's end right after a clock was far ahead. If the season before it was paid for, it goes on until its own end.
    /// </summary>
    public static void ComeBack(Turn turn)
    {
        var (pass, paidUntil) = (turn.player.pass, turn.player.purchases.GetValueOrDefault(Recharges.seasonPass)?.expires ?? 0);
        pass.ends = paidUntil > turn.now ? paidUntil : Math.Min(pass.ends, NextEnd(turn));
    }

    /// <summary>Counts raiders that were driven off. The pass rises by one level at most, as the game counts too.</summary>
    public static void Advance(Turn turn, int raiders)
    {
        var pass = turn.player.pass;
        pass.exp += raiders;
        if (Growth.RisesOnTrail(pass.level, pass.exp)) pass.level++;
    }

    public static ReceiveBattleTokenRewardResponse Take(Turn turn, ReceiveBattleTokenRewardRequest request)
    {
        if (WarTokenInfo.Instance.Find(request.Id) is not { } row) throw new Refusal(Reason.Failed);
        if (request.Id > turn.player.pass.level) throw new Refusal(Reason.NothingToTake);
        var parcels = Untaken(turn.player, row).ToList();
        if (parcels.Count == 0) throw new Refusal(Reason.TakenAlready);

        var pass = turn.player.pass;
        if (!pass.taken.Contains(request.Id)) pass.taken.Add(request.Id);
        if (IsBought(turn.player) && !pass.seniorTaken.Contains(request.Id)) pass.seniorTaken.Add(request.Id);
        return new ReceiveBattleTokenRewardResponse { RewardList = turn.Give(parcels) };
    }

    static IEnumerable<int> Untaken(Player player, WarTokenInfoItem row)
    {
        var level = row.number;
        if (!player.pass.taken.Contains(level))
            foreach (var parcel in row.NormalReward) yield return parcel;
        if (IsBought(player) && !player.pass.seniorTaken.Contains(level))
            foreach (var parcel in row.HighReward) yield return parcel;
    }

    /// <summary>Whether the present season is paid for, and not only an earlier one.</summary>
    public static bool IsBought(Player player) =>
        player.purchases.TryGetValue(Recharges.seasonPass, out var purchase) && purchase.expires >= player.pass.ends;
}
