namespace Proto;

/// <summary>What kind of thing something is.</summary>
public enum ItemKind
{
    /// <summary>Enough of them bring the hero to whom they belong.</summary>
    Ribbon = 0,

    Usual = 1,

    /// <summary>A hero carries it.</summary>
    Gear = 4,

    FreshStart = 5,
}

/// <summary>What a thing does for a hero who uses it.</summary>
public enum ItemEffect { None = 0, Cheers = 1, ChangesClass = 4 }

/// <summary>Where a thing is used.</summary>
public enum ItemPlace { WithHero = 0, Market = 1 }

/// <summary>A thing to have.</summary>
public sealed class ItemInfoItem : TableRow
{
    [Term] public string Name = "";
    public ItemKind UseType;
    public ItemEffect UseEffectType;
    public int DumpCount;            // as many lie in one place
    public ItemPlace JumpType;
    [Picture] public string Icon = "";
    public List<int> GetPath = [];   // where it can be got
    [Term] public string Describe = "";
}

public sealed class ItemInfo : ConfigTable<ItemInfo, ItemInfoItem>;
