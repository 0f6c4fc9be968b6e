using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench.Drawing;

/// <summary>
/// 2,000 figures that each have a mesh of their own, in five looks: one frame, without the time that the device needs for its pixels.
/// </summary>
[MemoryDiagnoser]
public class SpritesBench
{
    [GlobalSetup]
    public void Open()
    {
        Screen.Open("Bench", 64, 64, offscreen: true);
        var scene = Scenes.Create("Bench");
        scene.Add(new("Camera") { new Camera { Orthographic = true, OrthographicSize = 60, Near = -100, Far = 100 } });
        var material = new Material(Shader.Named("plain"));
        var looks = Enumerable.Range(0, 5).Select(_ => new Sprite(new Texture(4, 4))).ToArray();
        for (var i = 0; i < 2000; i++)
        {
            var item = new SceneObject("Figure") { new SpriteRenderer(looks[i % 5]) { Material = material } };
            item.Transform.Position = new(i % 50 - 25, i / 50, i % 7);
            scene.Add(item);
        }
        GameLoop.Frame(1 / 60.0);
        GameLoop.Frame(1 / 60.0);
        Console.WriteLine($"// Draw calls: {DrawStatistics.DrawCalls}");
    }

    [Benchmark]
    public void Frame() => GameLoop.Frame(1 / 60.0);

    [GlobalCleanup]
    public void Close() => Screen.Close();
}
