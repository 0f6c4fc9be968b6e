namespace Proto;

/// <summary>A task.</summary>
public sealed class TaskStripInfoItem : TableRow
{
    public int Type;               // 1 watch films, 2 drive off raiders, 3 win stars
    public List<int> Param = [];   // how many; before that, for 2, which raiders
    [RowOf<ProduceInfo>] public List<int> Reward = [];
    public int CountType;
    [Term] public string TaskDesc = "";
}

public sealed class TaskStripInfo : ConfigTable<TaskStripInfo, TaskStripInfoItem>;
