using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes what a finished task brings.</summary>
/// <param name="place">The task's place on the board.</param>
public sealed class ReceiveTaskRewardCommand(int place)
    : ReplyCommand<ReceiveTaskRewardResponse>("task.receiveTaskReward", new ReceiveTaskRewardRequest { TaskIndex = place })
{
    protected override void Apply(ReceiveTaskRewardResponse reply)
    {
        if (reply.TaskInfo is { } next) DataManager.Player?.UpdateTask(next);
        else DataManager.Player?.GetTask(place)?.MarkComplete();
        RewardManager.Instance.ApplyRewards(reply.Reward, showMenu: true);
    }
}
