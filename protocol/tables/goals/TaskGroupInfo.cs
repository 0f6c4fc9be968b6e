namespace Proto;

/// <summary>Which tasks come in which place.</summary>
public sealed class TaskGroupInfoItem : TableRow
{
    public int TaskGroup;
    [RowOf<TaskStripInfo>] public int TaskId;
    public int Param1;
    public int Param2;
}

public sealed class TaskGroupInfo : ConfigTable<TaskGroupInfo, TaskGroupInfoItem>;
