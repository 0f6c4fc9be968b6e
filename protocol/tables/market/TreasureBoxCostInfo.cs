namespace Proto;

/// <summary>What opening a chest costs without a key.</summary>
public sealed class TreasureBoxCostInfoItem : TableRow
{
    [RowOf<TreasureBoxInfo>] public int BoxId;
    public List<int> TimesRange = [];   // [first, last] of the openings in a row that cost this
    [Things] public List<int> CostResource = [];
}

public sealed class TreasureBoxCostInfo : ConfigTable<TreasureBoxCostInfo, TreasureBoxCostInfoItem>;
