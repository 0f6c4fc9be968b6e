namespace Proto;

/// <summary>What the market sells.</summary>
public sealed class GoodInfoItem : TableRow
{
    public int ShopId;
    [Things] public List<int> Cost = [];   // kind 3 is paid by watching a film
    [RowOf<ProduceInfo>] public List<int> Awards = [];
    public int SortOrder;
    public int LimitTimes;
}

public sealed class GoodInfo : ConfigTable<GoodInfo, GoodInfoItem>;
