namespace Proto;

/// <summary>What is sold for money.</summary>
public sealed class RechargeInfoItem : TableRow
{
    public int ChargeType;   // a RechargeKind
    public string DefaultRMBPrice = "";
    public string DefaultDollarPrice = "";
    public int RewardDiamond;
    [RowOf<ProduceInfo>] public List<int> Rewards = [];
    public int ExtraDiamond;
    public string GoogleItemId = "";
}

public sealed class RechargeInfo : ConfigTable<RechargeInfo, RechargeInfoItem>;

/// <summary>Rows of <see cref="RechargeInfo"/> that bring more than gems.</summary>
public static class Recharges
{
    public const int monthCard = 8;

    /// <summary>The second gift at each stop of the season's trail.</summary>
    public const int seasonPass = 9998;
}
