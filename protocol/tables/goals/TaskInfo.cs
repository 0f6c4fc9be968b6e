namespace Proto;

/// <summary>How each place for tasks goes on.</summary>
public sealed class TaskInfoItem : TableRow
{
    public int Type;
    public int TaskGroupId;
    public int RefreshType;
    [RowOf<TaskStripInfo>] public int StartTaskId;
}

public sealed class TaskInfo : ConfigTable<TaskInfo, TaskInfoItem>;
