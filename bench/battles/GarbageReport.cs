using Engine;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>
/// What the frames of a battle cost without the drawing, and what they leave to the garbage collector, from the first raiders to the last.
/// </summary>
/// <example>dotnet run -c Release --project bench -- garbage [level]</example>
static class GarbageReport
{
    const double frame = 1 / 60.0;
    const int span = 20;    // seconds

    public static void Write(int level)
    {
        BattlesReport.Start(level - 1, seed: 0);
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        var commander = new Commander(island);
        Console.WriteLine($"{"seconds",8}{"raiders",9}{"soldiers",10}{"bytes a frame: median",23}{"mean",8}{"most",9}"
            + $"{"ms: median",12}{"most",7}");
        var (bytes, times) = (new List<long>(), new List<double>());
        for (var second = 0; !manager.endOfLevel.resultReported; second += span)
        {
            bytes.Clear();
            times.Clear();
            for (var end = Time.Now + span; Time.Now < end && !manager.endOfLevel.resultReported;)
            {
                commander.Lead();
                var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), ThreadClock.Now);
                GameLoop.Frame(frame);
                times.Add(ThreadClock.Now - start);
                bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            }
            bytes.Sort();
            times.Sort();
            Console.WriteLine($"{second,8}{island.enemyFaction.agents.Count,9}{island.playerFaction.agents.Count,10}"
                + $"{bytes[bytes.Count / 2],23}{bytes.Average(),8:f0}{bytes[^1],9}{times[times.Count / 2],12:f2}{times[^1],7:f1}");
        }
        GameLoop.Reset();
        Screen.Close();
    }
}
