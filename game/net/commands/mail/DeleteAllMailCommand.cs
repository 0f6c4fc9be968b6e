using Google.Protobuf.WellKnownTypes;

namespace Varnhold.Skerrywar;

/// <summary>Throws away all mail.</summary>
public sealed class DeleteAllMailCommand() : GameCommand("mail.deleteAllMail")
{
    public Action? callback;

    protected override void OnReply(Any detail) => callback?.Invoke();
}
