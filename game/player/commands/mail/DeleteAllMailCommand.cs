using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar;

/// <summary>Throws away all letters that are read and hold no more gifts.</summary>
public sealed class DeleteAllMailCommand() : GameCommand("mail.deleteAllMail")
{
    protected override void OnReply(Any detail) => DataManager.Player?.mail.RemoveReceived();
}
