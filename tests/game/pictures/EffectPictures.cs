using Varnhold.Skerrywar;

namespace Tests.Game;

/// <summary>Draws small scenes for people to look at, and checks what a machine can see in them.</summary>
public sealed class EffectPictures : Engine.Drawing.DrawingTest
{
    static readonly Colour foam = Mood.Morning.Foam;

    public EffectPictures()
    {
        Screen.SetSize(1200, 675);
        Daylight.Shine(SceneSettings.springMorning);
        Shader.Globals.Set("_FogReach", new Vector4(100, 200, 0, 0));
    }

    /// <summary>Looks at the middle of the world from where the game looks at islands.</summary>
    void Look(Colour background)
    {
        var view = new SceneObject("Camera")
        {
            new Camera { IsMain = true, Orthographic = true, OrthographicSize = 1.5f, Near = -50, Far = 50, Background = background },
        };
        view.Transform.Euler = new(30, 0, 0);
        scene.Add(view);
    }

    SceneObject Put(SceneObject item, float x, float y = 0, float z = 0)
    {
        item.Transform.Position = new(x, y, z);
        foreach (var (i, effect) in item.AllBelow<ParticleEffect>(inactive: true).Index()) effect.Seed = i + 1;    // the same in each run
        return scene.Add(item);
    }

    [Fact]
    public void Fire_and_smoke()
    {
        Look(Colour.Hex("5d6487"));
        Put(Effects.Fire(new(0.7f, 0.05f, 0.3f), 17), -1.2f, -0.6f);
        Put(Effects.Smoke(Colour.Hex("7d6a80"), Colour.Hex("8d7f9c"), 0.3f, new(0.6f, 0, 0)), -1.1f, -0.2f);
        Put(Effects.Smoke(Colour.Hex("fbf4ee"), Colour.Hex("c3b7cd"), 0.1f, new(0.4f, 0, 0)), 1.2f, -0.6f);
        Frames(80, 1 / 20.0);
        var picture = Screen.Capture();
        Artifacts.Save(picture, "fire-and-smoke");

        // Flames are below, the smoke above them blows to the right, and its light side is up.
        Assert.True(Count(picture, new(150, 150, 400, 250), c => c.R > 200 && c.B < 120) > 8000);
        Assert.InRange(Count(picture, new(0, 400, 1200, 275), c => c.R > 200 && c.B < 120), 0, 100);    // a spark may fly that high
        Assert.True(Count(picture, new(330, 330, 500, 300), c => c.G < 90) > 3000);
        Assert.Equal(0, Count(picture, new(0, 330, 200, 300), c => c.G < 90));
    }

    [Fact]
    public void Foam_splashes_and_trails()
    {
        Look(default);
        scene.Add(Surroundings.Sea(level: 0));
        var rock = new SkerryShape(Mood.Morning, new(5));
        for (var i = 0; i < 3; i++) rock.AddColumn(new(-1.6f + i * 0.25f, i % 2 * 0.2f), 0.16f, 0.7f - i * 0.2f, _ => 0);
        Put(new("Rock") { new MeshRenderer(rock.Finish(yaw: 0), SkerryShape.Material) }, 0);
        Put(Effects.Foam(foam, 0.42f), -1.35f, 0, 0.1f);
        var arrow = new SceneObject("Arrow")
        {
            new Trail
            {
                Life = 0.35f, Width = 0.03f, WidthAlong = Curve.Linear((0, 1), (1, 0)),
                ColourAlong = new((0, foam), (1, foam.WithAlpha(0))),
            },
        };
        var leap = new SceneObject("Leap")
        {
            new Trail
            {
                Life = 0.6f,
                Width = 0.16f, WidthAlong = Curve.Linear((0, 1), (1, 0.1f)),
                ColourAlong = new((0, foam.WithAlpha(0.6f)), (1, foam.WithAlpha(0))),
            },
        };
        Put(arrow, 0.2f, 0.3f);
        Put(leap, 0.5f, 0, -0.2f);
        Frames(60, 1 / 20.0);
        for (var frame = 0; frame <= 48; frame++)
        {
            if (frame is 5 or 25 or 38) Put(Effects.Splash(foam), -0.6f + frame * 0.04f, 0, -0.9f);
            var t = frame / 60f;
            arrow.Transform.Position = new(0.2f + t * 2.2f, 0.3f + t * 3 - t * t * 3.4f, 0);
            leap.Transform.Position = new(0.5f + t * 1.8f, t * 2.6f - t * t * 3.2f, -0.2f);
            Frames();
        }
        var picture = Screen.Capture();
        Artifacts.Save(picture, "foam-splashes-and-trails");
        Assert.True(Count(picture, new(440, 150, 420, 180), c => c.R > 200) > 500);
    }

    [Fact, Trait("Category", "Pictures")]
    public void What_is_seen_of_fights()
    {
        Look(Colour.Hex("8fae62"));
        var manager = scene.Add(new SceneObject("Battle"));
        var effects = FightEffects.All;
        for (var i = 0; i < effects.Length; i++) effects[i].GetInstance(manager);
        var strip = new Texture(1200, 675 * 3);
        foreach (var (row, seconds) in new[] { 0.05, 0.12, 0.3 }.Index())
        {
            for (var i = 0; i < effects.Length; i++)
            {
                foreach (var particles in effects[i].GetInstance().AllBelow<ParticleEffect>()) particles.Clear();
                var side = effects[i] == FightEffects.hit || effects[i] == FightEffects.blood ? -Vector3.UnitX : Vector3.UnitY;
                effects[i].PlayAt(new(-2.3f + i % 5 * 1.1f, i < 5 ? 0.5f : -0.8f, 0), side);
            }
            Frames(Math.Max(1, (int)(seconds * 60)));
            Screen.Capture().Pixels.CopyTo(strip.Pixels.AsSpan((2 - row) * 1200 * 675));
        }
        Artifacts.Save(strip, "fight-effects");
    }

    static int Count(Texture picture, Rect area, Predicate<Colour32> isMeant)
    {
        var count = 0;
        for (var y = (int)area.Y; y < area.Max.Y; y++)
            for (var x = (int)area.X; x < area.Max.X; x++)
                if (isMeant(picture[x, y])) count++;
        return count;
    }
}
