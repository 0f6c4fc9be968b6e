using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Lets a hero and his squad bear more.</summary>
public sealed class UpgradeHpCommand(long heroUuid)
    : ReplyCommand<UpgradeHpResponse>("hero.upgradeHp", new UpgradeHpRequest { HeroUuid = heroUuid })
{
    protected override void Apply(UpgradeHpResponse reply) => DataManager.Player?.UpdateHarbinger(reply.Hero);
}
