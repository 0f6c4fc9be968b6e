using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Lets a hero learn a class.</summary>
public sealed class UpgradeJobCommand(long heroUuid, int jobId)
    : ReplyCommand<UpgradeJobResponse>("hero.upgradeJob", new UpgradeJobRequest { HeroUuid = heroUuid, JobId = jobId })
{
    protected override void Apply(UpgradeJobResponse reply) => DataManager.Player?.UpdateHarbinger(reply.Hero);
}
