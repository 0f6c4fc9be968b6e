using SkiaSharp;

namespace Tests.Engine.Drawing;

/// <summary>Draws a small island with people on it, for people to look at: light, fog, sprites and all that sorts them.</summary>
public sealed class PictureOfASkerry : DrawingTest
{
    static readonly Colour grass = Colour.Hex("9ab06e"), rim = Colour.Hex("cdd39c"), soil = Colour.Hex("7c6658");
    static readonly Colour[] stone = [Colour.Hex("d6c7b8"), Colour.Hex("bdaeab"), Colour.Hex("a497a0")];
    static readonly Material lit = new(Shader.Named("lit"));

    readonly Chance chance = new(7);

    [Fact]
    public void Is_worth_a_look()
    {
        Screen.Samples = 8;
        Screen.SetSize(1280, 720);
        lit.Set("_FogReach", new Vector2(4.2f, 10.5f));
        var camera = new SceneObject("Camera") { new Camera { Orthographic = true, OrthographicSize = 4.2f, Near = -50, Far = 50 } };
        camera.Transform.SetPose(new(0.7f, 0.8f, 1), Maths.Euler(32, 35, 0));
        scene.Add(camera);

        foreach (var (radius, top, colour) in ((float, float, string)[])[(40, -0.5f, "35616d"),
            (3.75f, -0.499f, "4a7f83"), (3.45f, -0.498f, "579a92"), (3.24f, -0.497f, "f4f3e6")])
            scene.Add(Shape("Sea", Column(Shore(radius), -1, top, Colour.Hex("35616d"), Colour.Hex(colour), 1)));
        for (var i = 0; i < 3; i++) scene.Add(Plateau(i, new(i * 0.5f, 0, i * 0.9f), 3.1f - i * 0.85f));
        foreach (var (x, z) in ((float, float)[])[(-2.2f, 0.7f), (1.9f, -1.2f), (-0.9f, 2.2f), (1.3f, 2.4f), (1.7f, 1.8f)])
            scene.Add(Tree(new(x, Height(x, z), z)));
        var people = new Sprite(Figure(), new(0, 0, 32, 64), new(0.5f, 0.03f), 64 / 0.42f);
        var shade = new Sprite(Blot()) { Name = "Shade" };
        for (var i = 0; i < 300; i++)
        {
            var (x, z) = (chance.Float(-2.6f, 2.6f), chance.Float(-2.6f, 2.6f));
            if (x * x + z * z > 6.5f) continue;
            var person = new SceneObject("Person")
            {
                new SpriteRenderer(people)
                {
                    FlipX = i % 2 == 0, Colour = Colour.Hex(i % 3 == 0 ? "fbbf35" : i % 3 == 1 ? "4f9ade" : "5ed3c4"),
                },
            };
            person.Transform.SetPose(new(x, Height(x, z), z), Maths.Euler(0, 35, 0));
            scene.Add(person);
            var shadow = new SceneObject("Shadow")
            {
                new SpriteRenderer(shade) { Colour = Colour.Hex("3a4058").WithAlpha(0.45f), SortingOrder = -1 },
            };
            shadow.Transform.SetPose(new(x + 0.05f, Height(x, z) + 0.005f, z), Maths.Euler(90, -10, 0));
            scene.Add(shadow);
        }
        Frames(2);
        var picture = Screen.Capture();
        Artifacts.Save(picture, "skerry");
        Screen.Samples = 0;

        // The sea fades into one colour with the air: no edge on the way up from the last of it.
        for (var y = 600; y < 719; y++) Assert.InRange(Math.Abs(picture[200, y].R - picture[200, y + 1].R), 0, 3);
        Assert.InRange(DrawStatistics.DrawCalls, 1, 40);
    }

    /// <summary>A ring that is not quite round.</summary>
    static Vector2[] Shore(float radius)
    {
        var outline = Ring(radius, 72);
        for (var i = 0; i < outline.Length; i++)
            outline[i] *= 1 + 0.05f * MathF.Sin(i / 72f * MathF.Tau * 3 + 1) + 0.02f * MathF.Sin(i / 72f * MathF.Tau * 7);
        return outline;
    }

    static float Height(float x, float z)
    {
        var top = 0.5f;
        for (var i = 1; i < 3; i++)
            if (Vector2.Distance(new(x, z), new(i * 0.5f, i * 0.9f)) < 3.0f - i * 0.85f) top = 0.5f + i * 0.8f;
        return top;
    }

    static SceneObject Shape(string name, Mesh mesh) => new(name) { new MeshRenderer(mesh, lit) };

    /// <summary>Turf on stone columns.</summary>
    SceneObject Plateau(int storey, Vector3 at, float radius)
    {
        var (foot, top) = (storey == 0 ? -0.6f : storey * 0.8f - 0.35f, 0.5f + storey * 0.8f);
        var rock = Column(Shore(radius - 0.25f), foot, top - 0.1f, stone[2] * 0.7f, stone[2], 0.4f);
        for (var angle = 0f; angle < 360; angle += chance.Float(5, 9) * 3 / radius)
        {
            var place = Shore(radius - 0.2f + chance.Float(-0.04f, 0.04f))[(int)(angle / 5)];
            var tone = stone[chance.Int(3)];
            rock.Append(Column(Ring(0.22f, 6), foot, top - 0.1f, tone * 0.8f, tone, 0.55f),
                Matrix4x4.CreateTranslation(place.X, 0, place.Y));
        }
        var turf = Column(Shore(radius), top - 0.15f, top - 0.05f, soil, rim, 0.8f);
        turf.Append(Column(Shore(radius - 0.05f), top - 0.05f, top, rim, grass, 1), Matrix4x4.Identity);
        var plateau = new SceneObject("Storey " + storey) { Shape("Rock", rock), Shape("Turf", turf) };
        plateau.Transform.LocalPosition = at;
        return plateau;
    }

    SceneObject Tree(Vector3 at)
    {
        var tree = Column(Ring(0.035f, 6), 0, 0.9f, Colour.Hex("6a5147"), Colour.Hex("6a5147"), 0.8f);
        for (var i = 0; i < 3; i++)
        {
            var pad = Column(Ring(0.38f - i * 0.1f, 14), 0, 0.09f, Colour.Hex("3f6a62"), Colour.Hex("7c9f6c"), 0.7f);
            tree.Append(pad, Matrix4x4.CreateTranslation(i * 0.05f, 0.42f + i * 0.22f, 0));
        }
        var item = Shape("Tree", tree);
        item.Transform.SetPose(at, Maths.Euler(0, chance.Float(-20, 20), 0));
        return item;
    }

    static Vector2[] Ring(float radius, int corners) =>
        [.. Enumerable.Range(0, corners)
            .Select(i => new Vector2(MathF.Sin(i * MathF.Tau / corners), MathF.Cos(i * MathF.Tau / corners)) * radius)];

    /// <summary>An upright solid over a clockwise outline, without a bottom.</summary>
    /// <param name="air">How open the foot of the column lies.</param>
    static Mesh Column(Vector2[] outline, float bottom, float top, Colour side, Colour cap, float air)
    {
        var mesh = new Mesh();
        for (var i = 0; i < outline.Length; i++)
        {
            var (a, b) = (outline[i], outline[(i + 1) % outline.Length]);
            var normal = new Vector3(a.X + b.X, 0, a.Y + b.Y).Normalised();
            Vertex Side(Vector2 p, float y, float open) => new(new(p.X, y, p.Y), normal, default, side.WithAlpha(open));
            mesh.AddQuad(Side(b, bottom, air), Side(b, top, 1), Side(a, top, 1), Side(a, bottom, air));
            Vertex Top(Vector2 p) => new(new(p.X, top, p.Y), Vector3.UnitY, default, cap);
            var first = mesh.Add(Top(default));
            mesh.AddTriangle(first, mesh.Add(Top(a)), mesh.Add(Top(b)));
        }
        return mesh;
    }

    /// <summary>A blot that is dark in the middle and clear at the edge.</summary>
    static Texture Blot()
    {
        var texture = new Texture(32, 32);
        for (var i = 0; i < texture.Pixels.Length; i++)
        {
            var away = Vector2.Distance(new(i % 32 + 0.5f, i / 32 + 0.5f), new(16)) / 16;
            texture.Pixels[i] = Colour.White.WithAlpha(1 - Maths.SmoothStep(0.2f, 1, away));
        }
        return texture;
    }

    /// <summary>A white figure with an outline, to be tinted.</summary>
    static Texture Figure()
    {
        using var bitmap = new SKBitmap(new SKImageInfo(32, 64, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(bitmap);
        using var body = SKPath.ParseSvgPathData("M9 58 L11 28 Q16 24 21 28 L23 58 Z M16 10 a7 7 0 1 0 .1 0 Z");
        canvas.DrawPath(body, new()
        {
            Color = new(0x26, 0x30, 0x3c), Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = 5, StrokeJoin = SKStrokeJoin.Round, IsAntialias = true,
        });
        canvas.DrawPath(body, new() { Color = SKColors.White, IsAntialias = true });
        canvas.Flush();
        var texture = new Texture(0, 0) { HasMipmaps = true };
        texture.Take(bitmap);
        return texture;
    }
}
