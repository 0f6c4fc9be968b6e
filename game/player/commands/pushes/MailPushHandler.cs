using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes over new letters.</summary>
public sealed class MailPushHandler() : PushHandler<MailPush>("push.mail")
{
    protected override void Apply(MailPush message) => DataManager.Player?.mail.Merge(message.Mail);
}
