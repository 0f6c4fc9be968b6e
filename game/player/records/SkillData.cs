using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A skill that a hero has learnt. Its levels count from 1.</summary>
public sealed class SkillData(Protocol.Skill skill) : InfoRecord(skill.ConfigId, InfoRecord.InfoKind.Skill)
{
    public int level { get; } = skill.Level;

    public int maxLevel { get; } = SkillLevelInfo.Instance._table.Count(row => row.SkillId == skill.ConfigId);

    public HeroUpgradeDefinition? definition { get; } = HeroUpgrades.Find(HeroUpgradeTypeEnum.Skill, skill.ConfigId);
}
