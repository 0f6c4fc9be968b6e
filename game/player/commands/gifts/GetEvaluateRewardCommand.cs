using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes the thanks for a review of the game.</summary>
public sealed class GetEvaluateRewardCommand() : ReplyCommand<GetEvaluateRewardResponse>("evaluate.getEvaluateReward")
{
    protected override void Apply(GetEvaluateRewardResponse reply)
    {
        RewardManager.Instance.ApplyRewards(reply.RewardList, showMenu: true);
        StoredPreferences.SetInt(PlayerPrefKey.Review, 1);    // not before: whoever got nothing may ask again
    }
}
