using System.Diagnostics;
using Engine;
using Proto;
using SpriteComposing;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>How long it takes to make a hero's figure, to paint its pictures, and to send their sheet to the graphics card.</summary>
static class FiguresReport
{
    const int heroes = 12;

    static readonly Texture pixel = new(1, 1);

    public static void Write()
    {
        GameLoop.Reset();
        Screen.Open("Bench", 640, 360, offscreen: true);
        UpgradeTables.Prepare();
        Scenes.Create("Bench").Add(HeroFigures.Studio());
        Console.WriteLine($"The figure that all are copied from: {Time(static () => _ = HeroFigures.Template):f0} ms");
        var sheetCopy = new RenderTexture(16, 16);
        HeroDefinition hero = null!;
        Action<int>[] steps =
        [
            id => hero = new HeroPreviewDefinition { ClassType = (HeroClass)(1 + id % 4) }.CreatePreviewHero(),
            _ => hero.monoHero!.Dress(),
            _ => hero.monoHero!.Paint(),
            _ =>
            {
                new DrawList().Copy(Scenes.First<SpriteComposer>()!.texture!, sheetCopy).Execute();
                Device.Current!.ReadPixels(sheetCopy, 0, 0, pixel);    // waits until the device has finished
            },
        ];
        var times = steps.Select(static _ => new List<double>()).ToArray();
        for (var id = 0; id <= heroes; id++)
            for (var step = 0; step < steps.Length; step++)
            {
                var time = Time(() => steps[step](id));
                if (id > 0) times[step].Add(time);    // the first one also compiles
            }
        Console.WriteLine("For each hero, in ms, as a rule and at most:");
        foreach (var (step, what) in (ReadOnlySpan<(int, string)>)[(0, "make"), (1, "dress"), (2, "paint"), (3, "send the sheet")])
            Console.WriteLine($"  {what,-16}{times[step].Order().ElementAt(heroes / 2),6:f1}{times[step].Max(),6:f1}");
        GameLoop.Reset();
        Screen.Close();
    }

    static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
