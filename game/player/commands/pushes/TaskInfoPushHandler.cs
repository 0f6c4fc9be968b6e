using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Takes over how one task stands.</summary>
public sealed class TaskInfoPushHandler() : PushHandler<TaskInfoPush>("push.taskInfo")
{
    protected override void Apply(TaskInfoPush message)
    {
        if (message.TaskInfo is { } task) DataManager.Player?.UpdateTask(task);
    }
}
