namespace Proto;

/// <summary>A chest.</summary>
public sealed class TreasureBoxInfoItem : TableRow
{
    [Things] public List<int> TokenCost = [];   // a key
    public int FreeTimer;                       // seconds until one is free again
    [RowOf<ProduceInfo>] public int ProduceInfoId;
}

public sealed class TreasureBoxInfo : ConfigTable<TreasureBoxInfo, TreasureBoxInfoItem>;
