namespace Proto;

/// <summary>A price that rises the oftener something is bought.</summary>
public sealed class BuyCountPriceInfoItem : TableRow
{
    public int type;                 // 1 is bread
    public List<int> price = [];     // [first time, last time, gems]
    public List<int> rewards = [];   // how much of it
}

public sealed class BuyCountPriceInfo : ConfigTable<BuyCountPriceInfo, BuyCountPriceInfoItem>;
