using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes what a won battle has brought, without doubling it.</summary>
public sealed class BattleAcceptRewardCommand() : ReplyCommand<BattleAcceptRewardResponse>("battle.acceptReward")
{
    protected override void Apply(BattleAcceptRewardResponse reply) => RewardManager.Instance.ApplyRewards(reply.Reward, showMenu: false);
}
