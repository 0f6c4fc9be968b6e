using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Turns the ribbons that were collected for a hero into the hero.</summary>
public sealed class HeroCompoundCommand(int heroConfigId)
    : ReplyCommand<HeroCompoundResponse>("hero.compound", new HeroCompoundRequest { HeroConfigId = heroConfigId })
{
    protected override void Apply(HeroCompoundResponse reply) => DataManager.Player?.AddHarbinger(reply.Hero);
}
