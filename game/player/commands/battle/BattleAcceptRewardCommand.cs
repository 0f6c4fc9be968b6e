using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes the rewards of a won battle, without doubling them.</summary>
public sealed class BattleAcceptRewardCommand() : ReplyCommand<BattleAcceptRewardResponse>("battle.acceptReward")
{
    protected override void Apply(BattleAcceptRewardResponse reply) => RewardManager.Instance.ApplyRewards(reply.Reward, showMenu: false);
}
