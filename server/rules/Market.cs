namespace Varnhold.Skerrywar.Server;

/// <summary>What the market sells for gems, and its chests.</summary>
static class Market
{
    const int mostAtOnce = 100;

    /// <summary>Milliseconds after which nobody stands before a chest any more, where each one in a row is cheaper.</summary>
    const long longestVisit = 3_600_000;

    public static GetAllShopInfoResponse AllShops(Turn turn) =>
        new() { ShopInfo = { GoodInfo.Instance._table.Select(static row => row.ShopId).Distinct().Select(shop => ToMessage(turn, shop)) } };

    public static GetShopInfoResponse Shop(Turn turn, GetShopInfoRequest request) =>
        GoodInfo.Instance._table.Exists(row => row.ShopId == request.ShopId) ? new() { ShopInfo = ToMessage(turn, request.ShopId) }
        : throw new Refusal(Reason.Failed);

    static ShopInfo ToMessage(Turn turn, int shop)
    {
        var goods = GoodInfo.Instance._table.Where(row => row.ShopId == shop)
            .Select(static row => row.number);
        return new ShopInfo
        {
            ShopId = shop,
            NextRefreshTime = Days.Start(turn.player.today.day + 1),
            Goods = { goods.Select(id => new Goods { GoodsId = id, BuyCount = turn.player.today.goods.GetValueOrDefault(id) }) },
        };
    }

    public static BuyGoodsResponse Buy(Turn turn, BuyGoodsRequest request)
    {
        if (GoodInfo.Instance.Find(request.ItemId) is not { } row || row.ShopId != request.ShopId || request.Count is < 1 or > mostAtOnce)
            throw new Refusal(Reason.Failed);
        if (row.isPaidByFilm) throw new Refusal(Reason.NoFilm);
        var bought = turn.player.today.goods.GetValueOrDefault(request.ItemId) + request.Count;
        if (row.LimitTimes > 0 && bought > row.LimitTimes) throw new Refusal(Reason.NothingToTake);

        var price = Thing.Read(row.Cost);
        turn.Pay([price with { count = price.count * request.Count }]);
        turn.player.today.goods[request.ItemId] = bought;
        var parcels = Enumerable.Repeat(row.Awards, request.Count).SelectMany(static awards => awards);
        return new BuyGoodsResponse { RewardList = turn.Give(parcels) };
    }

    // Chests

    public static GetDrawInfoResponse Chests(Turn turn) => new()
    {
        DrawCardInfo =
        {
            TreasureBoxInfo.Instance._table.Select(static row => row.number)
                .Select(id => ToMessage(turn, id, turn.player.chests.GetValueOrDefault(id, new Chest()))),
        },
    };

    static DrawCardPoolInfo ToMessage(Turn turn, int id, Chest chest) => new()
    {
        Id = id,
        DrawCount = chest.opened,
        FreeCount = chest.openedFree,
        FreeTimes = TreasureBoxInfo.Instance.Find(id)!.FreeTimer > 0 ? 1 : 0,
        NextFreeTime = TreasureBoxInfo.Instance.Find(id) is not { FreeTimer: > 0 } row ? 0 : IsFree(turn, row, chest) ? 1 : chest.nextFree,
        SeniorDrawCount = HasLuck(turn, chest) ? 1 : 0,
        LastDrawTime = chest.lastOpened,
    };

    /// <summary>Whether a chest opens for nothing, also if a clock that was ahead has said that it takes longer.</summary>
    static bool IsFree(Turn turn, TreasureBoxInfoItem row, Chest chest) =>
        turn.IsOver(chest.nextFree - row.FreeTimer * 1000L, row.FreeTimer * 1000L);

    /// <summary>Whether the next thing out of a chest is a better one, because it comes soon after the last.</summary>
    static bool HasLuck(Turn turn, Chest chest) => chest.hasLuck && !turn.IsOver(chest.lastOpened, Turn.Setting(Setting.Luck) * 1000L);

    /// <summary>Opens a chest: free from time to time, else for a key, else for gems.</summary>
    public static DrawCardResponse OpenChest(Turn turn, DrawCardRequest request)
    {
        if (TreasureBoxInfo.Instance.Find(request.CardPoolId) is not { } row) throw new Refusal(Reason.Failed);
        if (row.FreeTimer == 0) throw new Refusal(Reason.NoFilm);
        var chest = turn.player.chests.GetOrAdd(request.CardPoolId);
        if (request.Count != 1 && (request.Count != chest.inARow + 1 || turn.IsOver(chest.lastOpened, longestVisit)))
            throw new Refusal(Reason.Failed);

        if (IsFree(turn, row, chest))
        {
            chest.openedFree++;
            chest.nextFree = turn.now + row.FreeTimer * 1000L;
        }
        else
        {
            var key = Prices.KeyTo(request.CardPoolId);
            turn.Pay([turn.Amount(key.id) >= key.count ? key : Prices.OfChest(request.CardPoolId, request.Count)]);
        }
        var isLucky = HasLuck(turn, chest);
        (chest.hasLuck, chest.lastOpened) = (!isLucky, turn.now);
        chest.opened++;
        chest.inARow = request.Count;
        return new DrawCardResponse
        {
            RewardList = turn.Give(turn.Open(row.ProduceInfoId, isLucky)),
            DrawCardInfo = ToMessage(turn, request.CardPoolId, chest),
        };
    }
}
