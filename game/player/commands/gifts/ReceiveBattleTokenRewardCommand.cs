using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes what a level of the season's pass brings.</summary>
public sealed class ReceiveBattleTokenRewardCommand(int level) : ReplyCommand<ReceiveBattleTokenRewardResponse>(
    "battleToken.receiveReward", new ReceiveBattleTokenRewardRequest { Id = level })
{
    protected override void Apply(ReceiveBattleTokenRewardResponse reply)
    {
        DataManager.Player?.ClaimWarTokenLevel(level);
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: true);
    }
}
