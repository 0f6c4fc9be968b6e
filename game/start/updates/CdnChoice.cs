namespace Varnhold.Skerrywar;

/// <summary>Decides from which of several servers to load: away from one that fails or is slow. Any thread may ask.</summary>
/// <param name="count">The number of servers.</param>
/// <param name="now">Tells the time in seconds.</param>
sealed class CdnChoice(int count, Func<double> now)
{
    /// <summary>Bytes a second with which everybody is content.</summary>
    const double goodSpeed = 500_000;

    /// <summary>Seconds between two changes because of the speed.</summary>
    const double calm = 20;

    readonly Lock gate = new();
    readonly long[] bytes = new long[count];
    readonly double[] seconds = new double[count];
    readonly double?[] speeds = new double?[count];
    double lastChange = now();

    /// <summary>The server for the next request.</summary>
    public int current { get; private set; }

    /// <summary>Takes note of what a server has sent.</summary>
    public void Loaded(int cdn, long size, double elapsed)
    {
        lock (gate)
        {
            bytes[cdn] += size;
            seconds[cdn] += elapsed;
        }
    }

    /// <summary>Leaves a server that fails again and again.</summary>
    public void Leave(int cdn)
    {
        lock (gate)
            if (current == cdn) current = (cdn + 1) % count;
    }

    /// <summary>Whether to break a download off because another server is likely to be faster. That one is the current one then.</summary>
    /// <param name="size">All bytes of the file.</param>
    /// <param name="loaded">Those that have come in the seconds that have elapsed.</param>
    public bool FindsFaster(int cdn, long size, long loaded, double elapsed)
    {
        if (elapsed <= size / goodSpeed) return false;
        lock (gate)
        {
            var speed = (loaded + bytes[cdn]) / (elapsed + seconds[cdn]);
            speeds[cdn] = speed;
            if (cdn != current) return true;    // others have found a faster one meanwhile
            if (speed >= goodSpeed || now() - lastChange <= calm) return false;
            var next = Array.FindIndex(speeds, static known => known is null);
            if (next < 0)
            {
                next = Array.IndexOf(speeds, speeds.Max());
                if (speed >= 0.75 * speeds[next]) return false;
            }
            (seconds[cdn], bytes[cdn]) = (seconds[cdn] + elapsed, bytes[cdn] + loaded);
            (current, lastChange) = (next, now());
            return true;
        }
    }
}
