using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Draws small scenes for people to look at, and checks what a machine can see in them.</summary>
public sealed class EffectPictures : Drawing.DrawingTest
{
    readonly RenderTexture target = new(1200, 675);
    readonly Camera camera = new() { Orthographic = true, OrthographicSize = 1.5f, Near = -50, Far = 50, Background = Colour.Hex("5d6487") };

    public EffectPictures()
    {
        Screen.Samples = 0;
        camera.Target = target;
        var view = new SceneObject("Camera") { camera };
        view.Transform.Euler = new(30, 0, 0);
        scene.Add(view);
    }

    SceneObject Put(SceneObject item, float x, float y = 0, float z = 0)
    {
        item.Transform.Position = new(x, y, z);
        return scene.Add(item);
    }

    [Fact]
    public void Fire_and_smoke()
    {
        Put(Effects.Fire(new(0.7f, 0.05f, 0.3f), 17), -1.2f, -0.6f);
        Put(Effects.Smoke(Colour.Hex("7d6a80"), Colour.Hex("8d7f9c"), 0.3f, new(0.6f, 0, 0)), -1.1f, -0.2f);
        Put(Effects.Smoke(Colour.Hex("fbf4ee"), Colour.Hex("c3b7cd"), 0.1f, new(0.4f, 0, 0)), 1.2f, -0.6f);
        Frames(240);
        Artifacts.Save(target.ReadBack(), "fire-and-smoke");
    }

    [Fact]
    public void Foam_and_trails()
    {
        camera.Background = Colour.Hex("4a7480");
        var foam = Colour.Hex("f4f3e6");
        Put(Effects.Foam(foam, 0.45f), -1.5f);
        Put(Effects.Foam(foam, 0.2f), -0.4f, 0, -1.2f);
        var arrow = new SceneObject("Arrow")
        {
            new Trail { Life = 0.35f, Width = 0.03f, WidthAlong = Curve.Linear((0, 1), (1, 0)), ColourAlong = new((0, foam), (1, foam.WithAlpha(0))) },
        };
        var leap = new SceneObject("Leap")
        {
            new Trail { Life = 0.6f, Width = 0.22f, WidthAlong = Curve.Linear((0, 1), (1, 0.1f)), ColourAlong = new((0, Colour.Hex("4f9ade")), (1, Colour.Hex("4f9ade").WithAlpha(0))) },
        };
        Put(arrow, 0.4f);
        Put(leap, 0.4f);
        Frames(120);
        for (var i = 0; i < 3; i++)
        {
            Put(Effects.Splash(foam), 0.3f + i * 0.8f, 0, -0.9f);
            Frames(i == 2 ? 8 : 15);
        }
        for (var t = 0f; t < 0.8f; t += 1f / 60)
        {
            arrow.Transform.Position = new(0.2f + t * 2.2f, 0.3f + t * 3 - t * t * 3.4f, 0);
            leap.Transform.Position = new(0.5f + t * 1.8f, t * 2.6f - t * t * 3.2f, -0.2f);
            Frames();
        }
        Artifacts.Save(target.ReadBack(), "foam-and-trails");
    }
}
