using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using App = Varnhold.Skerrywar.App;

namespace Bench;

/// <summary>
/// Measures a frame of the real game where the processor paints, and what it would take without some of its parts: dotnet run -c Release
/// --project bench -- frames
/// </summary>
static class FrameReport
{
    public static void Write()
    {
        Console.WriteLine("The work of a frame at 1280 × 720, in ms, and how much less it is without …");
        foreach (var level in Chapters.LevelsOf(1))
        {
            Open(level.index - 1);
            var whole = Measure();
            Console.Write($"{level.levelSetting.sceneSetting!.Name,-20}{whole,8:f1}");
            foreach (var group in Renderers.All.ToArray().OfType<Renderer>()
                .GroupBy(static renderer => renderer.Material?.Shader.Name ?? "").ToArray())
            {
                Renderer[] renderers = [.. group];
                foreach (var renderer in renderers) renderer.Enabled = false;
                if (whole - Measure() is > 3 and var saved) Console.Write($"   {group.Key} {saved:f0}");
                foreach (var renderer in renderers) renderer.Enabled = true;
            }
            Console.WriteLine();
        }
        GameLoop.Reset();
        Screen.Close();
    }

    static void Open(int level)
    {
        GameLoop.Reset();
        Screen.Close();
        Settings.Open(null);
        Chance.Main.Seed(level + 7);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "96x54"])!);
        Tests.Conquest.Win(level, Battles.BattlesReport.WaitFor);
        AllScenes.hasPlayer = false;
        while (!ChartRoad.hasLanded) GameLoop.Frame(0.2);
        Scenes.First<RaidDriver>()?.Destroy();
        Screen.SetSize(1280, 720);
        for (var i = 0; i < 40; i++) Frame();   // until everything is compiled and the next islands are made
    }

    /// <summary>
    /// Measures the processor time over all cores, which says more than the clock does on a busy machine. The quickest round counts,
    /// because it was disturbed the least.
    /// </summary>
    static double Measure()
    {
        const int rounds = 5, frames = 4;
        var best = double.MaxValue;
        Frame();
        for (var round = 0; round < rounds; round++)
        {
            var before = Process.GetCurrentProcess().TotalProcessorTime;
            for (var i = 0; i < frames; i++) Frame();
            best = Math.Min(best, (Process.GetCurrentProcess().TotalProcessorTime - before).TotalMilliseconds / frames);
        }
        return best;
    }

    /// <summary>Draws a frame, pixels and all.</summary>
    static void Frame()
    {
        GameLoop.Frame(1 / 60.0);
        FrameClock.WaitForDevice();
    }
}
