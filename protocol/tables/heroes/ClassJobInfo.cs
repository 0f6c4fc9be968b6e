namespace Proto;

/// <summary>What a hero and his squad can be. The row is a HeroClass.</summary>
public sealed class ClassJobInfoItem : TableRow
{
    [RowOf<SkillInfo>] public int Skill;
    [Things] public List<IntegerList?> CostRes = [];   // for a militiaman who learns it
    public int CostChip;                               // ribbons that this takes besides
    [Term] public string NameKey = "";
    [Term] public string DescKey = "";
}

public sealed class ClassJobInfo : ConfigTable<ClassJobInfo, ClassJobInfoItem>;
