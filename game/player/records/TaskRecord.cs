using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A task that the player has. The server decides how far it is; until its word comes, progress is counted here too.</summary>
public sealed class TaskRecord
{
    public enum TaskState { NotComplete, OnReceive, Complete }

    /// <summary>The task's place on the board: 1 is for films, 2 for tasks of the day, 3 for others.</summary>
    public int Index { get; private set; }

    public int TaskId { get; private set; }
    public TaskType Type { get; private set; }

    /// <summary>The raiders that the task is about, or 1 for a currency and 2 for an item; 0 stands for any.</summary>
    public int Param1 { get; private set; }

    /// <summary>The currency or the item.</summary>
    public int Param2 { get; private set; }

    public int Target { get; private set; }
    public int Progress { get; private set; }

    /// <summary>The rewards, as rows of ProduceInfo.</summary>
    public List<int> Reward { get; private set; } = [];

    /// <summary>The term that says what to do.</summary>
    public string DescKey { get; private set; } = "";

    public TaskState State { get; private set; }

    /// <summary>When the place gets a new task, in the server's milliseconds.</summary>
    public long Timer { get; private set; }

    /// <returns>The task; null, with a line in the log, if there is none with this number.</returns>
    public static TaskRecord? FromTaskInfo(Protocol.TaskInfo info)
    {
        var record = new TaskRecord();
        return record.Refill(info) ? record : null;
    }

    /// <returns>Whether there is such a task. If not, nothing changes.</returns>
    public bool Refill(Protocol.TaskInfo info)
    {
        if (TaskStripInfo.Instance.Find(info.TaskId) is not { } row)
        {
            LoggerHelper.Error($"The server speaks of task {info.TaskId}, which this game doesn't have");
            return false;
        }
        (Index, TaskId, Timer, Type, Reward, DescKey) =
            (info.TaskIndex, info.TaskId, info.Timer, (TaskType)row.Type, row.Reward, row.TaskDesc);
        (Param1, Param2, Target) = (Type, row.Param) switch
        {
            (TaskType.KillEnemy, [var raider, var count, ..]) => (raider, 0, count),
            (TaskType.ResourceGet or TaskType.ResourceUse, [var kind, var id, var count, ..]) => (kind, id, count),
            (_, [var count, ..]) => (0, 0, count),
            _ => (0, 0, 0),
        };
        Progress = info.TaskValue;
        State = info.IsFinish ? TaskState.Complete : Progress >= Target ? TaskState.OnReceive : TaskState.NotComplete;
        return true;
    }

    public void AddProgress(int amount)
    {
        Progress += amount;
        if (State != TaskState.Complete && Progress >= Target) State = TaskState.OnReceive;
    }

    public void MarkComplete() => State = TaskState.Complete;
}
