using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes the month card's gems of the day.</summary>
public sealed class ReceiveCardRewardCommand(int recharge)
    : ReplyCommand<ReceiveCardRewardResponse>("recharge.receiveCardReward", new ReceiveCardRewardRequest { RechargeId = recharge })
{
    protected override void Apply(ReceiveCardRewardResponse reply)
    {
        DataManager.Instance.GetRechargeData(recharge)?.MarkReceived();
        RewardManager.Instance.ApplyRewards(reply.Rewards, showMenu: true);
    }
}
