using System.Diagnostics;
using Engine;
using SpriteComposing;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.HeroGeneration;

namespace Bench;

/// <summary>How long it takes to make a hero's figure, to paint its pictures, and to send their sheet to the graphics card.</summary>
static class FiguresReport
{
    const int heroes = 12;

    public static void Write()
    {
        GameLoop.Reset();
        Screen.Open("Bench", 640, 360, offscreen: true);
        HeroUpgrades.Prepare();
        Scenes.Create("Bench").Add(HeroFigures.Studio());
        Tell("the figure that all are copied from", static () => _ = HeroFigures.Template);
        var drawn = Enumerable.Range(1, heroes).Select(static id => new HeroDefinition(id) { color = Colour.FromHsv(id / 12f, 0.4f, 0.8f) }).ToList();
        foreach (var hero in drawn)
        {
            Console.WriteLine($"Hero {hero.id}");
            Tell("  figure", () => HeroGeneratorUI.Instance.CreateFigure().Setup(hero, hero.id));
            Tell("  dress", () => hero.monoHero!.Dress());
            Tell("  flag and clothes", () => _ = hero.monoHero!.flag);
            Tell("  face", () => _ = ((IHeroGraphics)hero.monoHero!).iconHead);
            Tell("  ground", () => _ = ((IHeroGraphics)hero.monoHero!).iconBackground);
            Tell("  sheet", static () => Send());
        }
        GameLoop.Reset();
        Screen.Close();
    }

    static readonly Texture pixel = new(1, 1);
    static void Send()
    {
        var target = new RenderTexture(16, 16);
        new DrawList().Copy(Scenes.First<SpriteComposer>()!.texture!, target).Execute();
        Device.Current!.ReadPixels(target, 0, 0, pixel);
        target.Release();
    }

    static void Tell(string what, Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        Console.WriteLine($"{what,-40}{Stopwatch.GetElapsedTime(start).TotalMilliseconds,8:f2} ms");
    }
}
