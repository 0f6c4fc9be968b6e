namespace Proto;

/// <summary>A hero.</summary>
public sealed class HeroInfoItem : TableRow
{
    [Term] public string Name = "";
    public List<IntegerList?> Traites = [];         // the traits of each place for them
    [RowOf<ItemInfo>] public int ChipId;            // his ribbons
    public List<IntegerList?> TraitesLock = [];     // for each place [1, the class level that opens it]
    [Term] public List<string> TraitesDesc = [];
    [Picture] public string Sprite = "";            // his portrait
    [Picture] public string SpriteBg = "";
    [Picture] public string HeadBg = "";
    [Picture] public string ArrayHeadBg = "";
    [Picture] public string Bg = "";                // the long banner behind him in the book of heroes
    [Picture] public string FlagBg = "";
    [Picture] public string FlagIcon = "";          // may be empty
    [Picture] public List<string> ClassIcon = [];   // as bowman, swordsman, spearman, militiaman
    [Picture] public string BattleHudIcon = "";
    [Picture] public string BattleHudIconBg = "";
    [Term] public List<string> TraitesLockDesc = [];
    [Picture] public string MoraleIcon = "";
    public string MoralesColor = "";                // hexadecimal
    public int VoiceId;
    public int Rarity;                              // decides about the frame around him, see HeroHeadIconInfo
    [Picture] public List<string> ClassLevelIcon = [];
    public string BgColor = "";                     // hexadecimal
}

public sealed class HeroInfo : ConfigTable<HeroInfo, HeroInfoItem>;
