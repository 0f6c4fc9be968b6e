using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>One thing in a parcel of gifts.</summary>
public sealed class RewardInfoRecord : InfoRecord
{
    public ERewardType RewardKind { get; }

    /// <summary>The currency, item or hero that the entry stands for; null for other kinds.</summary>
    public InfoRecord? Inner { get; }

    public RewardInfoRecord(ProduceInfoItem row, int entry) : base(row.number, InfoKind.RewardInfo)
    {
        var thing = row.Product[entry]!.list;
        RewardKind = (ERewardType)thing[0];
        Inner = RewardKind switch
        {
            ERewardType.ResourceType => ResourceData.Create(thing[1], thing[2]),
            ERewardType.ItemType => ItemData.Create(thing[1], thing[2]),
            ERewardType.HeroType => HarbingerData.CreateDisplay(thing[1]),
            ERewardType.TimeGold => ResourceData.Create((int)ResourceId.Gold, CoinsOf(thing[1], row)),
            _ => null,
        };
    }

    /// <summary>Coins that the villages send in a number of seconds.</summary>
    static long CoinsOf(int seconds, ProduceInfoItem row)
    {
        var interval = ConfigInfo.Instance.Find((int)Setting.HarvestTime)?.Params[0] ?? 0;
        // The server multiplies first, too, or the two could differ by a coin
        var coins = interval == 0 ? 0 : (double)(DataManager.Player?.storyData?.goldRate ?? 0) * seconds / interval;
        return Math.Max(row.leastCoins, (long)coins);
    }
}
