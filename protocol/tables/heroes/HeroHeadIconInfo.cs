namespace Proto;

/// <summary>The frame of a hero's portrait. The row is his rarity × 3 + 3.</summary>
public sealed class HeroHeadIconInfoItem : TableRow
{
    [Picture] public string upFrame = "";
    [Picture] public string downFrame = "";
    [Picture] public string VITMask = "";
    [Picture] public string ClassIcon = "";
    [Picture] public string SquadBg = "";
}

public sealed class HeroHeadIconInfo : ConfigTable<HeroHeadIconInfo, HeroHeadIconInfoItem>;
