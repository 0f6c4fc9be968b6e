using BenchmarkDotNet.Attributes;
using Engine;
using Qel.Input;
using Qel.UISystem;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using Varnhold.Skerrywar.UI.GridScrolling;

namespace Bench;

/// <summary>A screen of 100 controls as it opens, stands still and closes, and a list of 1,000 items that glides.</summary>
[MemoryDiagnoser]
public class MenuBench
{
    const int Controls = 100, Items = 1000;

    sealed class Screen : UIScreen;

    readonly Screen menu = new();
    readonly ScrollGrid grid = new();
    SceneObject canvas = null!;
    int way = -1;

    static void Frame() => GameLoop.Frame(1 / 60.0);

    void BuildCanvas()
    {
        GameLoop.Reset();
        canvas = new("canvas", new RectTransform())
        {
            new GameSetup(), new InputHelpers(), new UIManager(), new Canvas(), new CanvasScaler(),
        };
    }

    [GlobalSetup(Targets = [nameof(OpenAndClose), nameof(FrameAtRest)])]
    public void BuildMenu()
    {
        BuildCanvas();
        var screen = Screens.Full("Menu", menu, "PAUSE/TITLE");
        for (var i = 0; i < Controls; i++)
            screen.Add(Varnhold.Skerrywar.UI.Controls.Button("Button",
                Place.At(40 + i % 10 * 210, 40 + i / 10 * 100, 190, 88), "PAUSE/RESUME", static () => { }));
        canvas.Add(screen);
        Scenes.Create("Bench").Add(canvas);
        menu.OpenMenu();
        for (var i = 0; i < 60; i++) Frame();
    }

    /// <summary>Opens and closes the screen, with the first frame in which it is seen.</summary>
    [Benchmark]
    public void OpenAndClose()
    {
        menu.CloseMenu();
        menu.Get<IUIVisibility>()!.SetVisible(false, instant: true);
        menu.OpenMenu();
        Frame();
    }

    [Benchmark(Baseline = true)]
    public void FrameAtRest() => Frame();

    [GlobalSetup(Target = nameof(GlideThroughThousandItems))]
    public void BuildGrid()
    {
        BuildCanvas();
        var field = new ScrollGridField { left = true, right = true };
        grid.gridSetup = new() { center = new() { SizeDelta = new(600, 200) }, fields = [field] };
        (grid.itemContainer, grid.trashcan) = (new("Items", new RectTransform().Fill()), new("Bin", new RectTransform()));
        canvas.Add(new SceneObject("Grid", new RectTransform { SizeDelta = new(2000, 200) })
        {
            grid, new SceneObject("Cell", new RectTransform { SizeDelta = new(200, 200) }) { field },
            new SceneObject("Focus", grid.gridSetup.center), grid.itemContainer, grid.trashcan,
        });
        Scenes.Create("Bench").Add(canvas);
        for (var i = 0; i < Items; i++)
        {
            var item = new ScrollGridItem();
            canvas.Add(new SceneObject("Item", new RectTransform { SizeDelta = new(180) })
            {
                item, new CanvasGroup(), new RoundedBox { Radius = 20 },
            });
            grid.AddItem(item);
        }
        for (var i = 0; i < 120; i++) Frame();
    }

    [Benchmark]
    public void GlideThroughThousandItems()
    {
        if (!grid.Step(way)) way = -way;
        Frame();
    }
}
