namespace Proto;

/// <summary>How each place for tasks goes on.</summary>
public sealed class TaskInfoItem : TableRow
{
    public int Type;
    public int TaskGroupId;
    public int RefreshType;
    [RowOf<TaskStripInfo>] public int StartTaskId;
}

public sealed class TaskInfo : ConfigTable<TaskInfo, TaskInfoItem>
{
    /// <summary>Whether a place gets another task every day. The others go through theirs once, as soon as each is done.</summary>
    public static bool ChangesDaily(int place) => Instance._table.Find(row => row.TaskGroupId == place) is { RefreshType: 1 };
}
