using Google.Protobuf.WellKnownTypes;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Throws away a letter.</summary>
public sealed class DeleteMailCommand(long uuid) : GameCommand("mail.deleteMail", new DeleteMailRequest { MailUuid = uuid })
{
    protected override void OnReply(Any detail) => DataManager.Player?.mail.RemoveMail(uuid);
}
