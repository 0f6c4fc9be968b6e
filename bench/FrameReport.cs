using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using App = Varnhold.Skerrywar.App;

namespace Bench;

/// <summary>What a frame of the real game costs where the processor paints, and what it would cost without some of it: dotnet run -c Release --project bench -- frames</summary>
/// <remarks>Processor time over all cores tells it also on a busy machine, where the time on the clock says little.</remarks>
static class FrameReport
{
    const int frames = 40;

    static readonly Texture pixel = new(1, 1);

    public static void Write()
    {
        Console.WriteLine($"A frame at 1280 × 720, in ms: on the clock, of processor time, and how much less of that it is without …\n{"",-20}{"clock",8}{"work",8}   ...");
        foreach (var level in FirstChapter.Levels)
        {
            Open(level.index - 1);
            var (clock, work) = Measure();
            Console.Write($"{level.levelSetting.sceneSetting!.Name,-20}{clock,8:f1}{work,8:f1}");
            foreach (var group in Renderers.All.ToArray().OfType<Renderer>().GroupBy(NameOf).ToArray())
            {
                var renderers = group.ToArray();
                foreach (var renderer in renderers) renderer.Enabled = false;
                var saved = work - Measure().work;
                foreach (var renderer in renderers) renderer.Enabled = true;
                if (saved > 0.02 * work) Console.Write($"   {group.Key} {saved:f0}");
            }
            Console.WriteLine();
        }
        GameLoop.Reset();
        Screen.Close();
    }

    static string NameOf(Renderer renderer) => renderer is MeshRenderer { Material: { } material } ? material.Shader.Name : renderer.GetType().Name;

    static void Open(int level)
    {
        GameLoop.Reset();
        Screen.Close();
        Settings.Open(null);
        Settings.Set(StartScene.lastLevel, level - 1);
        Chance.Main.Seed(level + 7);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "96x54"])!);
        while (Scenes.First<Opening>() is not { isOver: true }) GameLoop.Frame(0.2);
        Screen.SetSize(1280, 720);
    }

    static (double clock, double work) Measure()
    {
        for (var i = 0; i < 5; i++) Frame();
        var (start, used) = (Stopwatch.GetTimestamp(), Used());
        for (var i = 0; i < frames; i++) Frame();
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds / frames, (Used() - used).TotalMilliseconds / frames);
    }

    static TimeSpan Used() => Process.GetCurrentProcess().TotalProcessorTime;

    /// <summary>Asking for a pixel makes the device finish its work.</summary>
    static void Frame()
    {
        GameLoop.Frame(1 / 60.0);
        Device.Current!.ReadPixels(null, 0, 0, pixel);
    }
}
