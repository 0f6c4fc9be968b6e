using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Improves a hero's skill, or teaches it to him.</summary>
public sealed class UpgradeSkillCommand(long heroUuid, int skillId)
    : ReplyCommand<UpgradeSkillResponse>("hero.upgradeSkill", new UpgradeSkillRequest { HeroUuid = heroUuid, SkillId = skillId })
{
    protected override void Apply(UpgradeSkillResponse reply) => DataManager.Player?.UpdateHarbingerSkill(reply.HeroUuid, reply.Skill);
}
