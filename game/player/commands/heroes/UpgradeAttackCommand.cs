using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Lets a hero and his squad strike harder.</summary>
public sealed class UpgradeAttackCommand(long heroUuid)
    : ReplyCommand<UpgradeAttackResponse>("hero.upgradeAttack", new UpgradeAttackRequest { HeroUuid = heroUuid })
{
    protected override void Apply(UpgradeAttackResponse reply) => DataManager.Player?.UpdateHarbinger(reply.Hero);
}
