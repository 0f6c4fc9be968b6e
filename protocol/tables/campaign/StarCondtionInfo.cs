namespace Proto;

/// <summary>What has to be done for a star.</summary>
public sealed class StarCondtionInfoItem : TableRow
{
    public int ConditonType;    // 1 hold the island, 2 lose no more squads than the limit, 3 lose no more houses
    public int ConditonParam;   // the limit
    [Term] public string ConditonDesc = "";
}

public sealed class StarCondtionInfo : ConfigTable<StarCondtionInfo, StarCondtionInfoItem>;
