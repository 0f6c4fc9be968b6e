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
