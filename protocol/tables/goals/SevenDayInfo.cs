namespace Proto;

/// <summary>What a day of the first week brings.</summary>
public sealed class SevenDayInfoItem : TableRow
{
    [RowOf<ProduceInfo>] public List<int> reward = [];
}

public sealed class SevenDayInfo : ConfigTable<SevenDayInfo, SevenDayInfoItem>;
