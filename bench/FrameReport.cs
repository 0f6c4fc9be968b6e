using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using App = Varnhold.Skerrywar.App;

namespace Bench;

/// <summary>What a frame of the real game costs where the processor paints, and what it would cost without some of it: dotnet run -c Release --project bench -- frames</summary>
static class FrameReport
{
    const int frames = 30;

    static readonly Texture pixel = new(1, 1);

    public static void Write()
    {
        Console.WriteLine("A frame at 1280 × 720, in ms, and how much less it takes without …");
        foreach (var level in FirstChapter.Levels)
        {
            Open(level.index - 1);
            var whole = Measure();
            Console.Write($"{level.levelSetting.sceneSetting!.Name,-20}{whole,8:f1}");
            foreach (var shader in (string[])["land", "sea"])
            {
                var renderers = Renderers.All.ToArray().OfType<MeshRenderer>()
                    .Where(renderer => renderer.Material?.Shader.Name == shader).ToArray();
                foreach (var renderer in renderers) renderer.Enabled = false;
                Console.Write($"   {shader} {whole - Measure():f1}");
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
        Settings.Set(Voyage.lastLevel, level - 1);
        Chance.Main.Seed(level + 7);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "96x54"])!);
        while (!Voyage.isOver) GameLoop.Frame(0.2);
        Screen.SetSize(1280, 720);
    }

    /// <summary>The time of the quickest frames: others had to share the processor.</summary>
    static double Measure()
    {
        var times = new double[frames];
        for (var i = 0; i < frames; i++)
        {
            var start = Stopwatch.GetTimestamp();
            Frame();
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[..(frames / 10)].Average();
    }

    /// <summary>Asking for a pixel makes the device finish its work.</summary>
    static void Frame()
    {
        GameLoop.Frame(1 / 60.0);
        Device.Current!.ReadPixels(null, 0, 0, pixel);
    }
}
