namespace Proto;

/// <summary>Special rules for what a chest holds.</summary>
public sealed class LuckDrawInfoItem : TableRow
{
    public int PoolId;
    public int Type;
    public int Param;
    [RowOf<ProduceInfo>] public List<int> ProduceInfoId = [];
}

public sealed class LuckDrawInfo : ConfigTable<LuckDrawInfo, LuckDrawInfoItem>;
