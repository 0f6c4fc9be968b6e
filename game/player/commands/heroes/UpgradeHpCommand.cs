using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Raises the health of a hero and his squad.</summary>
public sealed class UpgradeHpCommand(long heroUuid)
    : ReplyCommand<UpgradeHpResponse>("hero.upgradeHp", new UpgradeHpRequest { HeroUuid = heroUuid })
{
    protected override void Apply(UpgradeHpResponse reply) => DataManager.Player?.UpdateHarbinger(reply.Hero);
}
