using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using App = Varnhold.Skerrywar.App;

namespace Bench.Battles;

/// <summary>What a new player waits for: the way from the start to his first island, and the frames of his first battle.</summary>
/// <remarks>
/// All times are those that processors have worked, since a busy machine lengthens all others. On the way only the thread that runs the
/// game counts, as many others build islands meanwhile; in the battle all count, as they paint.
/// </remarks>
/// <example>dotnet run -c Release --project bench -- journey</example>
static class JourneyReport
{
    /// <summary>Length of a frame in a battle, in seconds, and the longest battle.</summary>
    const double frame = 1 / 15.0, longest = 300;

    public static void Write()
    {
        Settings.Open(null);
        Chance.Main.Seed(7);
        var way = Stopwatch.StartNew();
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "1280x720"])!);
        AllScenes.hasPlayer = false;
        var last = 0.0;
        var start = new Frames(static () => ThreadClock.Now);
        while (!ChartRoad.hasLanded)
        {
            var now = way.Elapsed.TotalSeconds;
            start.Add(now, now - last);
            last = now;
        }
        start.Tell($"From the start to the open island {way.Elapsed.TotalSeconds:0.0} s");

        var manager = IslandGameplayManager.Instance;
        var battle = new Frames(static () => Process.GetCurrentProcess().TotalProcessorTime.TotalMilliseconds);
        var begin = Time.Now;
        while (!manager.islandStateTree.battleState.IsActive) GameLoop.Frame(frame);
        while (!manager.endOfLevel.resultReported && Time.Now - begin < longest) battle.Add(Time.Now - begin, frame);
        for (var i = 0; i < 60; i++) battle.Add(Time.Now - begin, frame);    // until the end card stands
        battle.Tell($"From the first sail to the end card {Time.Now - begin:0} s");
        GameLoop.Reset();
        Screen.Close();
    }

    sealed class Frames(Func<double> clock)
    {
        readonly List<(double Work, double Moment, long Bytes)> all = [];

        public void Add(double moment, double seconds)
        {
            var (before, bytes) = (clock(), GC.GetAllocatedBytesForCurrentThread());
            GameLoop.Frame(seconds);
            FrameClock.WaitForDevice();
            all.Add((clock() - before, moment, GC.GetAllocatedBytesForCurrentThread() - bytes));
        }

        public void Tell(string what)
        {
            all.Sort();
            Console.WriteLine($"{what}: {all.Count} frames, median {all[all.Count / 2].Work:0} ms, the longest:");
            foreach (var (work, moment, bytes) in all.TakeLast(8).Reverse())
                Console.WriteLine($"{work,8:0} ms after {moment:0.0} s, {bytes / 1e6:0.0} MB");
        }
    }
}
