namespace Proto;

/// <summary>A parcel of gifts. Other tables name it; what its number says is told in scripts/make-levels.py.</summary>
public sealed class ProduceInfoItem : TableRow
{
    public int OutputType;                             // 3: an entry of idle hours gives at least OutputParam coins
    public int OutputParam;
    [Things] public List<IntegerList?> Product = [];   // [kind, id, amount, weight]: all are given if each weighs 10000, else one is drawn
}

public sealed class ProduceInfo : ConfigTable<ProduceInfo, ProduceInfoItem>;
