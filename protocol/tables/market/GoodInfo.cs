namespace Proto;

/// <summary>What the market sells.</summary>
public sealed class GoodInfoItem : TableRow
{
    public int ShopId;
    [Things] public List<int> Cost = [];
    [RowOf<ProduceInfo>] public List<int> Awards = [];
    public int SortOrder;
    public int LimitTimes;

    public bool isPaidByFilm => (Varnhold.Skerrywar.Protocol.ERewardType)Cost[0] == Varnhold.Skerrywar.Protocol.ERewardType.AdType;
}

public sealed class GoodInfo : ConfigTable<GoodInfo, GoodInfoItem>;
