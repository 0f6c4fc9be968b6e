using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Improves the gear that a hero carries.</summary>
public sealed class UpgradeEquipCommand(long heroUuid, int equipId)
    : ReplyCommand<UpgradeEquipResponse>("hero.upgradeEquip", new UpgradeEquipRequest { HeroUuid = heroUuid, EquipId = equipId })
{
    protected override void Apply(UpgradeEquipResponse reply) => DataManager.Player?.UpdateHarbingerEquip(reply.HeroUuid, reply.Equip);
}
