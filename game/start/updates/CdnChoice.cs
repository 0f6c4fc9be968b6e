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
    readonly long[] cdnBytes = new long[count];
    readonly double[] cdnTime = new double[count];

    /// <summary>Bytes a second; null for a server that was never asked.</summary>
    readonly double?[] cdnSpeed = new double?[count];

    double lastCdnChange = now();

    /// <summary>The server for the next request.</summary>
    public int currentCdn { get; private set; }

    /// <summary>Takes note of what a server has sent.</summary>
    public void Loaded(int cdn, long size, double elapsed)
    {
        lock (gate)
        {
            cdnBytes[cdn] += size;
            cdnTime[cdn] += elapsed;
        }
    }

    /// <summary>Leaves a server that fails again and again.</summary>
    public void Leave(int cdn)
    {
        lock (gate)
            if (currentCdn == cdn) currentCdn = (cdn + 1) % count;
    }

    /// <summary>Whether to break a download off because another server is likely to be faster. That one is the current one then.</summary>
    /// <param name="size">All bytes of the file.</param>
    /// <param name="loaded">Those that have come in the seconds that have elapsed.</param>
    public bool FindsFaster(int cdn, long size, long loaded, double elapsed)
    {
        if (elapsed <= size / goodSpeed) return false;
        lock (gate)
        {
            var speed = (loaded + cdnBytes[cdn]) / (elapsed + cdnTime[cdn]);
            cdnSpeed[cdn] = speed;
            if (cdn != currentCdn) return true;    // others have found a faster one meanwhile
            if (speed >= goodSpeed || now() - lastCdnChange <= calm) return false;
            var isTried = elapsed > Math.Min(5, size / 100_000.0);
            if (Better(cdn, cdnTime[cdn] + elapsed, isTried) is not var (next, why)) return false;
            (cdnTime[cdn], cdnBytes[cdn]) = (cdnTime[cdn] + elapsed, cdnBytes[cdn] + loaded);
            (currentCdn, lastCdnChange) = (next, now());
            LoggerHelper.Info($"{why}{next} url = {UrlRewriter.CdnUrl(next)}", isShowStack: false);
            return true;
        }
    }

    /// <summary>Another server that is worth a try, and what speaks for it.</summary>
    /// <param name="used">Seconds for which the present one was used.</param>
    /// <param name="isTried">Whether it has had the time to show how fast it is.</param>
    (int next, string why)? Better(int cdn, double used, bool isTried)
    {
        int[] others = [.. Enumerable.Range(0, count).Where(other => other != cdn)];
        foreach (var other in others)
            if (cdnSpeed[other] is null) return (other, "Change to New CDN index ");
        foreach (var other in others)    // much may have changed since it was tried
            if (Math.Max(10, 10 * cdnTime[other]) < used) return (other, "Change to Less Time CDN index ");
        foreach (var other in others.OrderByDescending(other => cdnSpeed[other]))
            if (isTried && cdnSpeed[cdn] < 0.75 * cdnSpeed[other] && Math.Min(20, cdnTime[other] / 10) < used)
                return (other, "Change to fastest CDN index ");
        return null;
    }
}
