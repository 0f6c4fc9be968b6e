using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Collects what the villages have saved for the player.</summary>
public sealed class AutoStoryRewardCommand() : ReplyCommand<GetAutoStoryRewardResponse>("story.getAutoStoryReward")
{
    protected override void Apply(GetAutoStoryRewardResponse reply)
    {
        DataManager.Player?.storyData?.Empty();
        RewardManager.Instance.ApplyRewards(reply.Reward, showMenu: true);
    }
}
