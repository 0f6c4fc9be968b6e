namespace Proto;

/// <summary>A level of the season's pass.</summary>
public sealed class WarTokenInfoItem : TableRow
{
    public int NeedExp;                                      // raiders to be driven off by then
    [RowOf<ProduceInfo>] public List<int> NormalReward = [];
    [RowOf<ProduceInfo>] public List<int> HighReward = [];   // for those who have bought the pass
    public int NormalShow;
    public int HighShow;
}

public sealed class WarTokenInfo : ConfigTable<WarTokenInfo, WarTokenInfoItem>;
