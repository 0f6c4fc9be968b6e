using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Says a word that the player has heard somewhere, and takes what it brings.</summary>
public sealed class GiftCodeCommand(string word)
    : ReplyCommand<ReceiveRewardResponse>("giftCode.receiveReward", new ReceiveRewardRequest { Code = word })
{
    protected override void Apply(ReceiveRewardResponse reply) => RewardManager.Instance.ApplyRewards(reply.Reward, showMenu: true);
}
