using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Opens a chest. The screen that asks for it shows what was inside.</summary>
/// <param name="time">1 for the first one in a row.</param>
public sealed class DrawCardCommand(int chest, int time)
    : ReplyCommand<DrawCardResponse>("draw.drawCard", new DrawCardRequest { CardPoolId = chest, Count = time })
{
    protected override void Apply(DrawCardResponse reply)
    {
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: false);
        DataManager.Player!.chests[reply.DrawCardInfo.Id] = reply.DrawCardInfo;
    }
}
