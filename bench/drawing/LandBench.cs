using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Varnhold.Skerrywar;

namespace Bench.Drawing;

/// <summary>Draws a finished island with its sea and its reflections at 1920 × 1080: one frame, pixels and all.</summary>
[MemoryDiagnoser]
public class LandBench
{
    [GlobalSetup]
    public void Open()
    {
        GameLoop.Reset();
        Screen.Samples = 0;
        Screen.Open("Bench", 1920, 1080, offscreen: true);
        Daylight.Shine(SceneSettings.springMorning);
        var scene = Scenes.Create("Bench");
        BenchIsland.Build(scene, seed: 0);
        Shader.Globals.Set("_FogReach", new Vector4(4.9f, 9.5f, 0, 0));
        scene.Add(Surroundings.Sea(WorldConstants.waterLevel));
        var view = new SceneObject("Camera")
        {
            new Camera { IsMain = true, Orthographic = true, OrthographicSize = 4.9f, Near = -100, Far = 100 },
        };
        view.Transform.SetPose(new(0, 0.9f, 0), Maths.Euler(WorldConstants.viewAngle, Mood.Morning.FirstYaw, 0));
        scene.Add(view);
        Frame();
        Frame();
        const int frames = 10;
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < frames; i++) Frame();
        var used = Environment.CpuUsage.TotalTime - before;
        Console.WriteLine($"// Processor time of a frame: {used.TotalMilliseconds / frames:f0} ms over all cores");
        Console.WriteLine($"// Draw calls: {DrawStatistics.DrawCalls}, triangles: {DrawStatistics.Triangles}");
    }

    /// <summary>Draws a frame, pixels and all.</summary>
    [Benchmark]
    public void Frame()
    {
        GameLoop.Frame(1 / 60.0);
        FrameClock.WaitForDevice();
    }

    [GlobalCleanup]
    public void Close() => Screen.Close();
}
