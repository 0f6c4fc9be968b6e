using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Something that is sold for money, and what the player has got of it.</summary>
public sealed class RechargeData : InfoRecord
{
    /// <summary>The number in the table of an old kind of diamonds.</summary>
    const int oldDiamonds = 99;

    public RechargeKind chargeType { get; private set; }

    /// <summary>Whether it is sold as a plain pack.</summary>
    public bool typeZeroFlag { get; private set; }

    public int rewardDiamond { get; private set; }
    public int extraDiamond { get; private set; }

    /// <summary>When a card ends, in the server's milliseconds.</summary>
    public long expireTime { get; private set; }

    /// <summary>Whether today's share of a card has been taken.</summary>
    public bool isReceived { get; private set; }

    public int buyCount { get; private set; }
    public int totalCount { get; private set; }
    public string priceText { get; private set; } = "";

    /// <summary>The text before the price, such as "EUR ".</summary>
    public string currencyPrefix { get; private set; } = "";

    public RechargeData(Protocol.RechargeInfo message) : base(message.RechargeId, InfoKind.RechargeInfo) => Update(message);

    public void Update(Protocol.RechargeInfo message)
    {
        (expireTime, isReceived, buyCount, totalCount) = (message.ExpireTime, message.IsReceive, message.BuyCount, message.TotalCount);
        if (RechargeInfo.Instance.Find(Id) is not { } row)
        {
            LoggerHelper.Error($"RechargeData: rechargeInfo == null,id: {Id}");
            return;
        }
        chargeType = row.ChargeType == oldDiamonds ? RechargeKind.DIAMOND : (RechargeKind)row.ChargeType;
        typeZeroFlag |= row.ChargeType == 0;
        (rewardDiamond, extraDiamond) = (row.RewardDiamond, row.ExtraDiamond);
        (currencyPrefix, priceText) = (PlatformSettings.GetCurrencyPrefix(Id), PlatformSettings.GetPriceText(Id));
    }

    public void MarkReceived() => isReceived = true;
}
