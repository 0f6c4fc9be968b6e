namespace Proto;

/// <summary>An island of the campaign. The first row is where everybody begins.</summary>
public sealed class LevelInfoItem : TableRow
{
    [RowOf<ChapterInfo>] public int ChapterBigIndex;
    public List<IntegerList?> Enemies = [];                           // [raider, strength]; each kind of raider once
    [RowOf<StarCondtionInfo>] public List<int> StarConditions = [];   // one for each star
    [RowOf<ProduceInfo>] public List<int> FirstReward = [];           // for the first win
    [RowOf<ProduceInfo>] public List<int> NormalReward = [];          // what raiders carry, then what every win brings
    [RowOf<ProduceInfo>] public List<IntegerList?> StarReward = [];   // for each star
    public string WaterBg = "";
    public string IslandBg = "";
    public string ButtomBg = "";
    public string CenterBg = "";
    public string HighBg = "";
    public List<IntegerList?> TraitesRewards = [];
    public int ChapterSmallIndex;                                     // its place in the chapter
    [RowOf<LevelInfo>] public List<int> Ways = [];                    // islands that a victory opens
    public int Houses;
    public int Raiders;                                               // about as many land, counted as swordsmen
    public int AllLanded;                                             // the least seconds in which all of them can have landed
}

public sealed class LevelInfo : ConfigTable<LevelInfo, LevelInfoItem>;
