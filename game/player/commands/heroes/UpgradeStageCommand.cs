using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Raises a hero within his class.</summary>
public sealed class UpgradeStageCommand(long heroUuid)
    : ReplyCommand<UpgradeStageResponse>("hero.upgradeStage", new UpgradeStageRequest { HeroUuid = heroUuid })
{
    protected override void Apply(UpgradeStageResponse reply) => DataManager.Player?.UpdateHarbinger(reply.Hero);
}
