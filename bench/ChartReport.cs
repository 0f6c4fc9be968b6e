using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using App = Varnhold.Skerrywar.App;

namespace Bench;

/// <summary>
/// Measures what a player waits for around the chart, a frame of it where the processor paints, and what is left in memory after many
/// changes of chapter: dotnet run -c Release --project bench -- chart
/// </summary>
static class ChartReport
{
    /// <summary>Milliseconds that a frame may take on the main thread without a word about it.</summary>
    const double longFrame = 12;

    public static void Write()
    {
        // Whoever is in a hurry at his first start finds nothing drawn yet.
        Start();
        Until(static () => IsAtTitle);
        SailFromTitle();
        Start();
        // A player takes a moment at the title, while the game gets ready behind it.
        Until(static () => IsAtTitle && CampaignManager.HasInstance && CampaignManager.Instance.GetCampaign() is not null
            && LoadingManager.Instance.Requests.Count == 0);
        SailFromTitle();

        Until(static () => Level.proxy.state == IslandProxy.ProxyState.Ready);    // made beside the chart
        ReportFrames();
        Console.WriteLine($"Memory: {Memory():f0} MB");
        Screen.IsMinimised = true;
        for (var i = 0; i < 10; i++)
        {
            SceneChanger.ChangeChapter(1);
            Until(static () => LoadingManager.Instance.Requests.Count == 0 && FogVeil.amount == 0);
        }
        Console.WriteLine($"Memory after ten changes of chapter: {Memory():f0} MB");

        Screen.IsMinimised = false;
        CampaignMapUI.instance.Choose(Level);
        Report("From the press on an island to the first fog", static () => FogVeil.amount > 0);
        GameLoop.Reset();
        Screen.Close();
    }

    static void Start()
    {
        GameLoop.Reset();
        Screen.Close();
        Settings.Open(null);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "1280x640"])!);
        AllScenes.hasPlayer = true;
    }

    static bool IsAtTitle => TitleMenu.hasInstance && TitleMenu.instance.isOpen && DataManager.Player is not null;

    static void SailFromTitle()
    {
        TitleMenu.instance.Sail();
        Report("From the press on the title to the chart", static () => Stack.Instance.campaignState.IsActive);
        Report("Until its first frame is seen", static () => FogVeil.amount < 1);
        var islands = CampaignManager.Instance.GetCampaign()!.GetBelow<LevelSpawner>()!.spawnedLevels;
        Console.WriteLine($"Islands in the first frame: {islands.Count(static island => island.shown == 1)}");
        Report("Until the fog has gone", static () => FogVeil.amount == 0);
    }

    static LevelNode Level => CampaignManager.Instance.GetCampaign()!.levels[0];

    /// <summary>A frame of the moving chart, and what it would take without some of its layers.</summary>
    static void ReportFrames()
    {
        var whole = Frames();
        Console.Write($"A frame of the moving chart at 1280 × 640: {whole:f1} ms of all processors together. Without");
        var layers = CampaignManager.Instance.GetCampaign()!.GetBelow<Chart>()!.Object.Children.SelectMany(static part => part.Children);
        foreach (var layer in layers.Append(CampaignMapUI.instance.Object).ToArray())
        {
            layer.Active = false;
            if (whole - Frames() is > 1 and var saved) Console.Write($"   {layer.Name} {saved:f0} less");
            layer.Active = true;
        }
        Console.WriteLine();
    }

    /// <summary>On a busy machine the clock tells little, but the work of the main thread stays what it is.</summary>
    static void Report(string what, Func<bool> condition)
    {
        var before = ThreadClock.Now;
        var seconds = Until(condition, isQuiet: false);
        Console.WriteLine($"{what}: {seconds:f3} s by the clock, {ThreadClock.Now - before:f0} ms of work on the main thread");
    }

    /// <returns>Seconds by the clock.</returns>
    static double Until(Func<bool> condition, bool isQuiet = true)
    {
        var clock = Stopwatch.StartNew();
        for (var last = 0.0; !condition();)
        {
            var now = clock.Elapsed.TotalSeconds;
            var cpu = ThreadClock.Now;
            GameLoop.Frame(now - last);
            if (ThreadClock.Now - cpu > longFrame && !isQuiet)
                Console.WriteLine($"   the frame after {now:f2} s took {ThreadClock.Now - cpu:f0} ms of it");
            last = now;
            if (Screen.IsMinimised) Thread.Sleep(1);
        }
        return clock.Elapsed.TotalSeconds;
    }

    static double Frames()
    {
        const int rounds = 6, frames = 20;
        var best = double.MaxValue;
        for (var round = 0; round < rounds; round++)
        {
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            for (var i = 0; i < frames; i++)
            {
                GameLoop.Frame(1 / 60.0);
                FrameClock.WaitForDevice();
            }
            best = Math.Min(best, (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / frames);
        }
        return best;
    }

    static double Memory()
    {
        for (var i = 0; i < 3; i++)
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
            GameLoop.Frame(1 / 60.0);
        }
        return GC.GetTotalMemory(forceFullCollection: true) / 1e6;
    }
}
