namespace Proto;

/// <summary>A skill, numbered as the class that has it.</summary>
public sealed class SkillInfoItem : TableRow
{
    [RowOf<SkillLevelInfo>] public List<int> Levels = [];
    [Term] public string NameKey = "";
}

public sealed class SkillInfo : ConfigTable<SkillInfo, SkillInfoItem>;
