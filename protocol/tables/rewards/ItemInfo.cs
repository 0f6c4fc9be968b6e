namespace Proto;

/// <summary>A thing to have.</summary>
public sealed class ItemInfoItem : TableRow
{
    [Term] public string Name = "";
    public int UseType;              // 4 is gear
    public int UseEffectType;        // 4 changes a hero's class
    public int DumpCount;            // as many lie in one place
    public int JumpType;             // 1 leads to the market
    [Picture] public string Icon = "";
    public List<int> GetPath = [];   // where it can be got
    [Term] public string Describe = "";
}

public sealed class ItemInfo : ConfigTable<ItemInfo, ItemInfoItem>;
