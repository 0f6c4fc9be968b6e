namespace Varnhold.Skerrywar.UI;

/// <summary>Tells whether a task or a stop of the trail has gifts that wait. Dots follow it.</summary>
public static class TaskUIManager
{
    static bool IsReceivable(int place) => DataManager.Player?.GetTask(place) is { State: TaskRecord.TaskState.OnReceive };

    public static bool IsAdTaskReceivable() => IsReceivable(1);

    public static bool IsDayTaskReceivable() => IsReceivable(2);

    public static bool IsMainTaskReceivable() => IsReceivable(3);

    public static bool HasReceivableWarTokenLevel() =>
        DataManager.Player?.GetWarTokenLevels().Exists(static level => level is { Reached: true, Received: false }) ?? false;
}
