using BenchmarkDotNet.Attributes;
using Engine;

namespace Bench;

/// <summary>The interface's part in a frame, without a device: a menu that stands still, and a long list that moves.</summary>
[MemoryDiagnoser]
public class InterfaceBench
{
    const int Elements = 200, Rows = 1000;

    RectTransform rows = null!, moving = null!;
    float at;

    [GlobalSetup]
    public void Build()
    {
        GameLoop.Reset();
        var canvas = Scenes.Create("Bench").Add(new SceneObject("canvas", new RectTransform()) { new Canvas(), new CanvasScaler() });
        for (var i = 0; i < Elements; i++)
        {
            Graphic graphic = i % 2 == 0 ? new RoundedBox { Radius = 8, Line = 2, Edge = 4 } : new Image();
            canvas.Add(new SceneObject("element", Rect(i % 20 * 100, i / 20 * 60, 80, 40)) { graphic });
        }
        moving = (RectTransform)canvas.Children[0].Transform;

        rows = Rect(0, 0, 600, Rows * 50);
        var window = canvas.Add(new SceneObject("window", Rect(1200, 100, 600, 800))
        {
            new RectMask(), new SceneObject("rows", rows) { new ColumnLayout { StretchesWidth = true } },
        });
        window.Active = false;
        for (var i = 0; i < Rows; i++)
            rows.Object.Add(new SceneObject("row", Rect(0, 0, 600, 50))
            {
                new RoundedBox { Radius = 8 }, new SceneObject("icon", Rect(5, 5, 40, 40)) { new Image() },
            });
        Canvases.Refresh();
    }

    static RectTransform Rect(float x, float y, float width, float height) => RectTransform.At(default, new(width, height), new(x, y));

    [Benchmark(Baseline = true)]
    public void StillMenu() => Canvases.Refresh();

    [Benchmark]
    public void OneElementMoves()
    {
        moving.AnchoredPosition = new(at++ % 10, 0);
        Canvases.Refresh();
    }

    [GlobalSetup(Target = nameof(ListOfThousandRowsMoves))]
    public void BuildList()
    {
        Build();
        rows.Object.Parent!.Active = true;
        Canvases.Refresh();
    }

    [Benchmark]
    public void ListOfThousandRowsMoves()
    {
        rows.AnchoredPosition = new(0, -(at++ % 10_000));
        Canvases.Refresh();
    }
}
