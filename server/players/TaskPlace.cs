namespace Varnhold.Skerrywar.Server;

/// <summary>A place on the board of tasks, and the task that hangs there.</summary>
sealed class TaskPlace : Kept
{
    public int task;
    public int value;
    public bool isTaken;
    public int taken;           // how many tasks of this place have been rewarded
}
