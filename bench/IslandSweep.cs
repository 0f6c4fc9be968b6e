using System.Collections.Concurrent;
using System.Diagnostics;
using Engine;
using Varnhold;

namespace Bench;

/// <summary>How long players may have to wait for an island, and whether every kind of level gets one within five attempts.</summary>
static class IslandSweep
{
    const int seeds = 100, fewAttempts = 5;

    readonly record struct Wish(int Width, int Height, int Coins, int Beach);

    public static void Run()
    {
        GameLoop.Reset();
        var library = ModuleLibrary.AddTo(Scenes.Create("Library"));
        // The first ones only warm up
        foreach (var (width, height) in ((int, int)[])[(8, 3), (6, 2), (8, 3), (11, 4)]) MeasureTimes(library, width, height);
        MeasureThreads(library);
        TryWishes(library);
    }

    /// <summary>Makes the same islands on more and more workers.</summary>
    static void MeasureThreads(PlacementManager library)
    {
        const int islands = 400;
        for (var threads = 1; threads <= 7; threads++)
        {
            var (start, before) = (Stopwatch.GetTimestamp(), GC.GetTotalAllocatedBytes(precise: true));
            Parallel.For(0, islands, new ParallelOptions { MaxDegreeOfParallelism = threads },
                seed => Solve(library, new(8, 3, 7, 3), seed));
            var (seconds, bytes) = (Stopwatch.GetElapsedTime(start).TotalSeconds, GC.GetTotalAllocatedBytes(precise: true) - before);
            Console.WriteLine($"{threads} threads: {islands / seconds:F0} islands of 8 × 3 × 8 a second, "
                + $"{bytes / islands / 1e6:F1} MB each");
        }
    }

    static void MeasureTimes(PlacementManager library, int width, int height)
    {
        const int islands = 300;
        var times = new double[islands];
        var pieces = 0;
        for (var seed = 0; seed < islands; seed++)
        {
            var start = Stopwatch.GetTimestamp();
            pieces += Solve(library, new(width, height, 7, 3), seed).placedCount;
            times[seed] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        Console.WriteLine($"{width} × {height} × {width}: median {times[islands / 2]:F1} ms, "
            + $"95th percentile {times[islands * 95 / 100]:F1} ms, {pieces / times.Sum() * 1000:F0} pieces a second");
    }

    static DominoSolver Solve(PlacementManager library, Wish wish, int seed, Action<string>? onFailure = null)
    {
        var solver = new DominoSolver("Island", new(wish.Width, wish.Height, wish.Width),
            0, seed * 1000, wish.Beach, wish.Coins, [], library);
        solver.onFailure += onFailure;
        foreach (var _ in solver.Setup()) { }
        for (var steps = solver.Solve(); steps.MoveNext();) { }
        return solver;
    }

    static void TryWishes(PlacementManager library)
    {
        Wish[] wishes =
        [
            .. from width in Enumerable.Range(6, 6)
               from height in Enumerable.Range(1, 4)
               from coins in (int[])[3, 7, 12]
               from beach in (int[])[0, 3, 6]
               select new Wish(width, height, coins, beach),
        ];
        var slow = new ConcurrentDictionary<Wish, (int count, string reasons)>();
        Parallel.ForEach(wishes, new ParallelOptions { MaxDegreeOfParallelism = Math.Clamp(Environment.ProcessorCount - 2, 1, 7) }, wish =>
        {
            var reasons = new Dictionary<string, int>();
            var count = 0;
            for (var seed = 0; seed < seeds; seed++)
            {
                var solver = Solve(library, wish, seed, reason => reasons[reason] = reasons.GetValueOrDefault(reason) + 1);
                if (!solver.solved || solver.resetCount >= fewAttempts) count++;
            }
            slow[wish] = (count,
                string.Join(", ", reasons.OrderByDescending(reason => reason.Value).Select(reason => $"{reason.Value} × {reason.Key}")));
        });
        var late = slow.Where(result => result.Value.count > seeds / 100).OrderByDescending(result => result.Value.count).ToArray();
        Console.WriteLine($"{wishes.Length - late.Length} of {wishes.Length} wishes are met "
            + $"within {fewAttempts} attempts for 99 of {seeds} seeds. The others:");
        foreach (var (wish, (count, reasons)) in late) Console.WriteLine($"{wish}: {count} late. {reasons}");
    }
}
