using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes what came with a letter. One without gifts is marked as read.</summary>
public sealed class ReceiveMailCommand(long uuid)
    : ReplyCommand<ReceiveMailResponse>("mail.receiveMail", new ReceiveMailRequest { MailUuid = uuid })
{
    protected override void Apply(ReceiveMailResponse reply)
    {
        DataManager.Player?.mail.MarkReceived(uuid);
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: true);
    }
}
