namespace Varnhold.Skerrywar;

/// <summary>Notices that the device has slept.</summary>
public sealed class SleepWatch : Component
{
    /// <summary>No frame takes as long.</summary>
    static readonly TimeSpan nap = TimeSpan.FromMinutes(1);

    internal DateTime lastFrame = DateTime.UtcNow;

    /// <summary>
    /// Heard in the first frame after that. The game's clock may have stood still, its connection may be dead, and whoever wakes the device
    /// may not see the game yet.
    /// </summary>
    public static event Action? Woken;

    protected override void OnUpdate()
    {
        var before = lastFrame;
        lastFrame = DateTime.UtcNow;
        if (lastFrame - before > nap) Woken?.Invoke();
    }
}
