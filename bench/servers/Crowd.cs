using System.Collections.Concurrent;
using System.Diagnostics;

namespace Bench.Servers;

/// <summary>Players who all ask at the same time, each as soon as he has his answer.</summary>
static class Crowd
{
    const int atOnce = 50;

    public static async Task<Visitor[]> GatherAsync(string[] devices, Func<string, Visitor> visitor)
    {
        var all = Array.ConvertAll(devices, device => visitor(device));
        await Parallel.ForEachAsync(all, new ParallelOptions { MaxDegreeOfParallelism = atOnce },
            static async (one, _) => await one.SignInAsync());
        return all;
    }

    /// <summary>
    /// Lets them ask for some seconds. Tells the commands a second, and the milliseconds that half and 99 % of them stay below.
    /// </summary>
    public static async Task<string> MeasureAsync(Visitor[] visitors, double seconds)
    {
        var times = new ConcurrentBag<List<double>>();
        var start = Stopwatch.GetTimestamp();
        await Task.WhenAll(visitors.Select(visitor => Task.Run(async () =>
        {
            var mine = new List<double>();
            while (Stopwatch.GetElapsedTime(start).TotalSeconds < seconds)
            {
                var asked = Stopwatch.GetTimestamp();
                await visitor.NextAsync();
                mine.Add(Stopwatch.GetElapsedTime(asked).TotalMilliseconds);
            }
            times.Add(mine);
        })));
        var took = Stopwatch.GetElapsedTime(start).TotalSeconds;
        double[] sorted = [.. times.SelectMany(static mine => mine).Order()];
        return $"{sorted.Length / took,10:0}{sorted[sorted.Length / 2],14:0.00}{sorted[sorted.Length * 99 / 100],12:0.00}";
    }
}
