namespace Proto;

/// <summary>A kind of raider.</summary>
public sealed class MonsterInfoItem : TableRow
{
    [Term] public string NameKey = "";
    [Picture] public string Small_Icon = "";
    [Picture] public string Body_Icon = "";
    [Term] public string DescKey = "";
    [RowOf<ClassLevelInfo>] public List<int> Weakness = [];   // the classes that are strong against him
}

public sealed class MonsterInfo : ConfigTable<MonsterInfo, MonsterInfoItem>;
