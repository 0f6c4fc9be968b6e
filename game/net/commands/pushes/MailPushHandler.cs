using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>New mail. Whoever shows mail hears of it.</summary>
public sealed class MailPushHandler() : PushHandler<MailPush>("push.mail")
{
    public static event Action<MailPush>? Received;

    protected override void Apply(MailPush message) => Received?.Invoke(message);
}
