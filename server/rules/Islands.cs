namespace Varnhold.Skerrywar.Server;

/// <summary>Which islands and chapters a player can reach, and the coins that the saved ones send.</summary>
static class Islands
{
    /// <summary>Finds an island that the player can sail to, or refuses.</summary>
    public static (LevelInfoItem row, IslandRecord record) Find(Turn turn, int island)
    {
        if (LevelInfo.Instance.Find(island) is not { } row || !turn.player.islands.TryGetValue(island, out var record)
            || row.ChapterBigIndex > turn.player.chapter)
            throw new Refusal(Reason.IslandClosed);
        return (row, record);
    }

    /// <summary>Opens the first island, and all to which one can sail on from those that the player has won.</summary>
    /// <returns>Those that were closed before.</returns>
    public static List<int> OpenWays(Player player)
    {
        var won = LevelInfo.Instance._table.Where(row => player.HasWon(row.number));
        return [.. won.SelectMany(static row => row.Ways).Prepend(LevelInfo.Instance.First()!.number).Where(Open)];

        bool Open(int island) => player.islands.TryAdd(island,
            new IslandRecord { stars = new int[LevelInfo.Instance.Find(island)!.StarConditions.Count] });
    }

    public static GetNextChapterResponse OpenChapter(Turn turn, GetNextChapterRequest request)
    {
        var player = turn.player;
        if (request.ChapterID != player.chapter)
        {
            if (request.ChapterID != player.chapter + 1 || Conditions.OfChapter(request.ChapterID) is not var (island, stars)
                || !player.HasWon(island)) throw new Refusal(Reason.IslandClosed);
            if (player.islands.Values.Sum(static record => record.stars.Sum()) < stars) throw new Refusal(Reason.TooFewStars);
            player.chapter = request.ChapterID;
        }
        return new GetNextChapterResponse { ChapterID = player.chapter };
    }

    // What the villages send

    public static GetStoryInfoResponse Villages(Turn turn)
    {
        if (CoinsAnInterval(turn.player) > 0) Count(turn);
        var villages = turn.player.villages;
        return new GetStoryInfoResponse
        {
            GetGold = (float)CoinsAnInterval(turn.player),
            LastTimer = villages.lastCollected,
            ShowTimer = villages.lastCollected,
            AllGoldCount = (long)villages.coins,
            LastUpdateAutoTime = villages.countedUntil,
            HouseInfo = { Houses(turn.player).Select(static (count, type) => new HouseInfo { Type = type + 1, Count = count }) },
            SkipBattleCount = turn.player.today.battlesSkipped,
        };
    }

    public static GetAutoStoryRewardResponse Collect(Turn turn) => new() { Reward = turn.Give(EmptyVillages(turn, times: 1)) };

    public static List<Thing> EmptyVillages(Turn turn, int times)
    {
        Count(turn);
        var villages = turn.player.villages;
        var coins = (long)villages.coins * times;
        (villages.coins, villages.lastCollected, villages.countedUntil) = (0, turn.now, turn.now);
        return coins > 0 ? [Thing.Resource(ResourceId.Gold, coins)] : [];
    }

    /// <summary>Adds up the coins so far. To be called before anything changes how many there are an hour.</summary>
    public static void Count(Turn turn)
    {
        var villages = turn.player.villages;
        villages.lastCollected = Math.Min(villages.lastCollected, turn.now);
        var longest = turn.Number(PrivilegeKind.MoreHookingLimit) ?? Turn.Setting(Setting.LongestHarvest);
        var (full, coins) = (villages.lastCollected + longest * 1000L, CoinsAnInterval(turn.player));
        villages.coins += Growth.Harvest(coins, villages.lastCollected, villages.countedUntil, turn.now, longest);
        villages.countedUntil = turn.now;
        if (villages.coins < 1 && (coins == 0 || turn.now >= full)) villages.lastCollected = turn.now;    // nobody can collect nothing
    }

    public static long CoinsOfVillages(Turn turn, int seconds) =>
        (long)(CoinsAnInterval(turn.player) * seconds / Turn.Setting(Setting.HarvestTime));

    static double CoinsAnInterval(Player player)
    {
        if (!Conditions.IsOpen(GameFunction.Harvest, player.HasWon)) return 0;
        var coins = Houses(player).Select(static (count, type) => count * Turn.Setting(Setting.Harvest, type)).Sum();
        return coins / (double)Turn.Setting(Setting.HarvestParts) * (1 + player.resources[(int)ResourceId.Prosperity] / 1000.0);
    }

    /// <summary>How many houses of each type send coins.</summary>
    static int[] Houses(Player player)
    {
        var houses = new int[HouseTypeInfo.Instance.Count];
        foreach (var island in player.islands.Values)
            for (var type = 0; type < Math.Min(houses.Length, island.houses.Length); type++) houses[type] += island.houses[type];
        return houses;
    }
}
