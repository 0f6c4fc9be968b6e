namespace Proto;

/// <summary>A level of a skill. The row is skill × 100 + level.</summary>
public sealed class SkillLevelInfoItem : TableRow
{
    public int Level;
    [Things] public List<IntegerList?> Cost = [];   // of this level
    [RowOf<SkillInfo>] public int SkillId;
    [Picture] public string SkillIcon = "";
    [Term] public string SkillDesc = "";
    public List<int> SkillUnLock = [];              // [1, class level to be exceeded] or [2, island to be won]
}

public sealed class SkillLevelInfo : ConfigTable<SkillLevelInfo, SkillLevelInfoItem>;
