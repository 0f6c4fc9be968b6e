using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks for all letters.</summary>
public sealed class GetAllMailCommand() : ReplyCommand<GetAllMailResponse>("mail.getAll")
{
    protected override void Apply(GetAllMailResponse reply) => DataManager.Player?.mail.ReplaceAll(reply.Mail);
}
