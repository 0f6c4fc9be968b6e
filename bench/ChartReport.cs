using System.Diagnostics;
using Engine;
using Varnhold;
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
    static readonly Texture pixel = new(1, 1);

    public static void Write()
    {
        GameLoop.Reset();
        Settings.Open(null);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "1280x640"])!);
        AllScenes.hasPlayer = true;
        Screen.IsMinimised = true;
        // A player takes a moment at the title, while the game gets ready behind it.
        Until(static () => CampaignManager.HasInstance && CampaignManager.Instance.GetCampaign() is not null
            && LoadingManager.Instance.Requests.Count == 0);
        Screen.IsMinimised = false;
        TitleMenu.instance.Sail();
        Console.WriteLine($"From the press on the title to the chart: {Until(static () => Stack.Instance.campaignState.IsActive):f2} s");
        Console.WriteLine($"Until the fog has gone: {Until(static () => FogVeil.amount == 0):f2} s more");
        var chart = CampaignManager.Instance.GetCampaign()!.GetBelow<Chart>()!;
        Console.WriteLine($"Until all islands are drawn: {Until(() => chart.isDrawn):f2} s more");

        Console.WriteLine($"A frame of the moving chart at 1280 × 640: {Frames():f1} ms of all processors together");
        Console.WriteLine($"Memory: {Memory():f0} MB");
        Screen.IsMinimised = true;
        for (var i = 0; i < 10; i++)
        {
            SceneChanger.ChangeChapter(1);
            Until(static () => LoadingManager.Instance.Requests.Count == 0 && FogVeil.amount == 0);
        }
        Console.WriteLine($"Memory after ten changes of chapter: {Memory():f0} MB");

        Screen.IsMinimised = false;
        CampaignMapUI.instance.Choose(CampaignManager.Instance.GetCampaign()!.levels[0]);
        Console.WriteLine($"From the press on an island to the first fog: {Until(static () => FogVeil.amount > 0):f3} s");
        GameLoop.Reset();
        Screen.Close();
    }

    /// <returns>Seconds by the clock.</returns>
    static double Until(Func<bool> condition)
    {
        var clock = Stopwatch.StartNew();
        for (var last = 0.0; !condition();)
        {
            var now = clock.Elapsed.TotalSeconds;
            GameLoop.Frame(now - last);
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
                Device.Current!.ReadPixels(null, 0, 0, pixel);    // makes the device finish its work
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
