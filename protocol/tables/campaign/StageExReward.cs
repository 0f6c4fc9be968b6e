namespace Proto;

/// <summary>What else the first win on an island brings.</summary>
public sealed class StageExRewardItem : TableRow
{
    [RowOf<LevelInfo>] public int LevelIndex;
    [RowOf<ProduceInfo>] public List<int> Dropid = [];
    public int ShowType;   // 1 in the list of gifts, 2 as a new hero or item, 3 as a resource
}

public sealed class StageExReward : ConfigTable<StageExReward, StageExRewardItem>;
