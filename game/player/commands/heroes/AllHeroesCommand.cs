using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks how far all heroes are, after a reply got lost that would have told it of one.</summary>
public sealed class AllHeroesCommand() : ReplyCommand<GetAllHeroInfoResponse>("hero.getAllHeroInfo")
{
    protected override void Apply(GetAllHeroInfoResponse reply) => DataManager.Player?.UpdateHarbingers(reply.Hero);
}
