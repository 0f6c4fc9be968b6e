namespace Varnhold.Skerrywar.Server;

/// <summary>What is sold for money. It is credited when the store has confirmed the payment, never on the game's word.</summary>
static class Purchases
{
    const int cardDays = 30;

    /// <summary>What the player has, without passes of earlier seasons.</summary>
    public static IEnumerable<Protocol.RechargeInfo> All(Player player) =>
        player.purchases.Keys.Where(id => id != Recharges.seasonPass || Passes.IsBought(player)).Select(id => ToMessage(player, id));

    static Protocol.RechargeInfo ToMessage(Player player, int id)
    {
        var purchase = player.purchases[id];
        return new Protocol.RechargeInfo
        {
            RechargeId = id,
            BuyCount = purchase.count,
            TotalCount = purchase.count,
            ExpireTime = purchase.expires,
            IsReceive = purchase.lastGiftDay == player.today.day,
        };
    }

    /// <summary>Finds something that is for sale, or refuses if it can't be bought now.</summary>
    public static RechargeInfoItem Offer(Turn turn, int id)
    {
        if (Proto.RechargeInfo.Instance.Find(id) is not { } row) throw new Refusal(Reason.Failed);
        var isOwned = id == Recharges.seasonPass ? Passes.IsBought(turn.player)
            : row.ChargeType == (int)RechargeKind.ONCE_PURCHASE_LIMITLY && turn.player.purchases.ContainsKey(id);
        if (isOwned) throw new Refusal(Reason.TakenAlready);
        return row;
    }

    /// <summary>Gives what has been paid for. Money was spent, so nothing is refused any more.</summary>
    /// <param name="payment">The store's number.</param>
    public static void Credit(Turn turn, int id, string payment)
    {
        var row = Proto.RechargeInfo.Instance.Find(id)!;
        if (id == Recharges.seasonPass && !Passes.IsBought(turn.player)) turn.player.purchases.Remove(id);    // that of an earlier season
        var purchase = turn.player.purchases.GetOrAdd(id);
        purchase.count++;
        if (id == Recharges.monthCard)
        {
            Oven.Bake(turn);    // until now there was no room for more, and the game has counted so
            purchase.expires = Math.Max(turn.now, purchase.expires) + Days.Start(cardDays);
        }
        if (id == Recharges.seasonPass) purchase.expires = turn.player.pass.ends;
        if (purchase.expires > 0) purchase.ends[payment] = purchase.expires;

        var award = new RechargeAwardResponse { Rewards = turn.Give(Contents(turn, row)), RechargeInfo = ToMessage(turn.player, id) };
        turn.pushes.Add(("push.rechargeAward", award));
    }

    static List<Thing> Contents(Turn turn, RechargeInfoItem row)
    {
        List<Thing> things = [.. row.Rewards.SelectMany(turn.Open)];
        if (row.RewardDiamond > 0) things.Insert(0, Thing.Resource(ResourceId.Diamond, row.RewardDiamond + row.ExtraDiamond));
        return things;
    }

    /// <summary>Takes back what the player has got his money back for, as far as he still has it.</summary>
    public static void TakeBack(Turn turn, int id, string payment)
    {
        foreach (var thing in Contents(turn, Proto.RechargeInfo.Instance.Find(id)!))
            turn.Pay([thing with { count = Math.Min(thing.count, turn.Total(thing.kind, thing.id)) }]);
        if (!turn.player.purchases.TryGetValue(id, out var purchase)) return;       // a pass whose season is over
        if (purchase.ends.Count > 0 && purchase.ends.GetValueOrDefault(payment) <= turn.now) return;     // the present one is another
        if (id == Recharges.monthCard) purchase.expires -= Days.Start(cardDays);
        if (--purchase.count <= 0) turn.player.purchases.Remove(id);
    }

    /// <summary>The month card's gems of the day.</summary>
    public static ReceiveCardRewardResponse TakeDailyGems(Turn turn, ReceiveCardRewardRequest request)
    {
        if (request.RechargeId != Recharges.monthCard || !turn.player.purchases.TryGetValue(request.RechargeId, out var card)
            || card.expires <= turn.now)
            throw new Refusal(Reason.NotOwned);
        if (card.lastGiftDay == turn.player.today.day) throw new Refusal(Reason.TakenAlready);
        card.lastGiftDay = turn.player.today.day;
        return new ReceiveCardRewardResponse { Rewards = turn.Give([Thing.Resource(ResourceId.Diamond, Prices.GemsOfMonthCard)]) };
    }
}
