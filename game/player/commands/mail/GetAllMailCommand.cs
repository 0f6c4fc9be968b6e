using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Asks for all letters.</summary>
/// <param name="isQuiet">Whether the player can go on meanwhile.</param>
public sealed class GetAllMailCommand(bool isQuiet = false) : ReplyCommand<GetAllMailResponse>("mail.getAll", showLoading: !isQuiet)
{
    protected override void Apply(GetAllMailResponse reply) => DataManager.Player?.mail.ReplaceAll(reply.Mail);
}
