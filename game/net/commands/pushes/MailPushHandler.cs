using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Tells screens that show mail of a new letter.</summary>
public sealed class MailPushHandler() : PushHandler<MailPush>("push.mail")
{
    public static event Action<MailPush>? Received;

    protected override void Apply(MailPush message) => Received?.Invoke(message);
}
