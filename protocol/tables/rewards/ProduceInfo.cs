namespace Proto;

/// <summary>A parcel of gifts. Other tables name it; what its number says is told in scripts/make-levels.py.</summary>
public sealed class ProduceInfoItem : TableRow
{
    public int OutputType;
    public int OutputParam;
    [Things] public List<IntegerList?> Product = [];   // [kind, id, amount, weight]: all are given if each weighs 10000, else one is drawn

    /// <summary>An entry with some hours of the villages' coins gives no fewer than these.</summary>
    public int leastCoins => OutputType == 3 ? OutputParam : 0;
}

public sealed class ProduceInfo : ConfigTable<ProduceInfo, ProduceInfoItem>;
