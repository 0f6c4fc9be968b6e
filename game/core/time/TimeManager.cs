namespace Varnhold.Skerrywar;

/// <summary>Repeating timers, and the one place that decides how fast the game runs.</summary>
public sealed class TimeManager : Singleton<TimeManager>
{
    const int HighestId = 1_000_000;

    /// <summary>Milliseconds of game time since the last call, and those of real time since the start.</summary>
    public delegate void TimerCallback(int elapsed, int nowMs);

    sealed class Timer(TimerCallback callback, int intervalMs, TimerKind kind)
    {
        public readonly TimerKind kind = kind;
        public readonly TimerCallback callback = callback;
        public readonly int intervalMs = intervalMs;
        public double lastTime;
        public bool suspended;
    }

    readonly SortedList<int, Timer> timers = [];
    readonly Queue<Action> changes = new();   // changes that callbacks ask for, made after all callbacks have run
    bool iterating;
    int lastId;

    /// <summary>Lets all timers rest but those of <see cref="TimerKind.NoPause"/>. What comes due meanwhile is left out.</summary>
    public bool paused { get; set; }

    /// <summary>Holds all timers up. What comes due meanwhile comes afterwards, once.</summary>
    public bool halted { get; set; }

    /// <summary>Calls back again and again, once a frame at most, until the timer is removed.</summary>
    /// <param name="intervalMs">Interval in game time, so nothing comes while the game stands still. With 0 the call comes in every frame,
    /// also then.</param>
    /// <param name="noPause">Whether it also goes on while the timers are <see cref="paused"/>.</param>
    /// <returns>The number by which to remove it.</returns>
    public int AddTimer(TimerCallback callback, int intervalMs, bool noPause = false)
    {
        do lastId = lastId % HighestId + 1;
        while (timers.ContainsKey(lastId));

        var (id, timer) = (lastId, new Timer(callback, intervalMs, noPause ? TimerKind.NoPause : TimerKind.Normal));
        Change(() =>
        {
            timer.lastTime = Time.RealNow;
            timers[id] = timer;
        });
        return id;
    }

    public void RemoveTimer(int id) => Change(() => timers.Remove(id));

    /// <summary>Lets one timer rest, as <see cref="paused"/> does it with all, or go on.</summary>
    public void Suspend(int id, bool suspended)
    {
        if (timers.TryGetValue(id, out var timer)) timer.suspended = suspended;
    }

    void Change(Action change)
    {
        if (iterating) changes.Enqueue(change);
        else change();
    }

    protected override void OnLateUpdate()
    {
        Recompute();
        Time.Scale = effectiveScale;
        if (halted) return;
        iterating = true;
        for (var i = 0; i < timers.Count; i++) Check(timers.GetValueAtIndex(i));
        iterating = false;
        while (changes.TryDequeue(out var change)) change();
    }

    void Check(Timer timer)
    {
        // Frame times that are added up may miss a whole millisecond by a hair.
        var elapsed = (int)((Time.RealNow - timer.lastTime) * 1000 * Time.Scale + 0.001);
        if (timer.intervalMs != 0 && elapsed < timer.intervalMs) return;
        try
        {
            if (!timer.suspended && (!paused || timer.kind == TimerKind.NoPause)) timer.callback(elapsed, (int)(Time.RealNow * 1000));
        }
        catch (Exception e)
        {
            LoggerHelper.Error($"Timer Target: {timer.callback.Target} Method: {timer.callback.Method.Name} Callback with Error:{e}");
        }
        timer.lastTime = Time.RealNow;
    }

    // Everybody who wants the game slower says so under a name of his own; the slowest wish counts. Who is destroyed wishes for nothing.

    static readonly Dictionary<object, float> requests = new(ReferenceEqualityComparer.Instance);
    static float effectiveScale = 1;

    /// <summary>Told when the speed of the game changes, which it does at the end of this frame.</summary>
    public static event Action<float>? TimeScaleChanged;

    /// <summary>Asks for a slower game: 0 stands still. A scale above 1 asks for nothing.</summary>
    public static void SetTimeScale(object owner, float scale)
    {
        requests[owner] = scale;
        Recompute();
    }

    public static void ClearTimeScale(object owner)
    {
        requests.Remove(owner);
        Recompute();
    }

    public static bool HasTimeScale(object owner) => requests.ContainsKey(owner);

    static void Recompute()
    {
        var scale = 1f;
        foreach (var (owner, wish) in requests)
            if (owner.IsAlive()) scale = Math.Min(scale, wish);
            else requests.Remove(owner);
        if (scale == effectiveScale) return;
        effectiveScale = scale;
        TimeScaleChanged?.Invoke(scale);
    }
}
