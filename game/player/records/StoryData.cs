using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>What the villages send while the player is elsewhere. Times are in the server's milliseconds.</summary>
public sealed class StoryData(GetStoryInfoResponse reply)
{
    /// <summary>Coins that come in one interval, see row 15 of ConfigInfo.</summary>
    public float goldRate { get; } = reply.GetGold;

    public long lastCollectTime = reply.LastTimer;

    /// <summary>Coins that had come by <see cref="lastAutoUpdateTime"/>.</summary>
    public long storedGold = reply.AllGoldCount;

    public long showTime = reply.ShowTimer;
    public long lastAutoUpdateTime = reply.LastUpdateAutoTime;

    public List<HouseInfo> houses { get; } = [.. reply.HouseInfo];

    /// <summary>Seconds after which the barns are full.</summary>
    public static int longestSeconds =>
        PrivilegeManager.HasPrivilege(PrivilegeKind.MoreHookingLimit)
        && PrivilegeInfo.Instance._table.Find(static row => row.Type == (int)PrivilegeKind.MoreHookingLimit) is { } card
            ? card.Params[0] : ConfigInfo.Of(Setting.LongestHarvest)[0];

    /// <summary>Seconds of harvest in the barns.</summary>
    public double gatheredSeconds => Math.Clamp((ServerClock.NowMs - lastCollectTime) / 1000.0, 0, longestSeconds);

    public bool isFull => gatheredSeconds >= longestSeconds;

    /// <summary>Coins that the player gets if he collects them now.</summary>
    public long gatheredGold =>
        (long)Growth.Harvest(goldRate, lastCollectTime, lastAutoUpdateTime, ServerClock.NowMs, longestSeconds) + storedGold;

    /// <summary>Empties the barns, which the server has done already.</summary>
    public void Empty() => (storedGold, lastCollectTime, lastAutoUpdateTime, showTime) =
        (0, ServerClock.NowMs, ServerClock.NowMs, ServerClock.NowMs);

    /// <summary>For each house, what all houses of its type bring in an hour, divided by row 21 of ConfigInfo.</summary>
    public List<long> houseIncome { get; } = [.. reply.HouseInfo.Select(HourlyIncome)];

    static long HourlyIncome(HouseInfo house)
    {
        List<int> incomes = ConfigInfo.Of(Setting.Harvest), interval = ConfigInfo.Of(Setting.HarvestTime);
        return house.Type >= 1 && house.Type <= incomes.Count ? incomes[house.Type - 1] * house.Count * (3600 / interval[0]) : 0;
    }
}
