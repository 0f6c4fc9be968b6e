namespace Varnhold.Skerrywar;

/// <summary>Tells when nobody has touched anything for a while, and when somebody does again.</summary>
public sealed class Timeout : Component
{
    /// <summary>Seconds after the time-out in which nothing that moves counts: the hand may still be on its way back.</summary>
    const float grace = 1;

    static readonly DebugChannelGroup debugChannel = new("Timout");

    public bool allow;

    /// <summary>Seconds without input.</summary>
    public float timeOutTime = 30;

    public float idleTime { get; private set; }

    public bool timedOut { get; private set; }

    public event Action? TimedOut, Activity;

    public void ResetIdle()
    {
        (timedOut, idleTime) = (false, 0);
        Activity?.Invoke();
    }

    protected override void OnUpdate()
    {
        if (Controllers.AnyInput && (idleTime < timeOutTime || idleTime >= timeOutTime + grace))
        {
            ResetIdle();
            return;
        }
        idleTime += Math.Min(Time.RealDelta, Time.LongestDelta);
        if (allow)
            OnScreenDebug.Show(debugChannel, 0, 1, DebugVerbosity.Quiet, $"nobody has touched anything for {idleTime:0} s");
        if (!allow || timedOut || idleTime < timeOutTime) return;
        (timedOut, idleTime) = (true, timeOutTime);
        TimedOut?.Invoke();
    }

    protected override void OnDisable() => ResetIdle();
}
