using Varnhold.Skerrywar.UI;

namespace Tests.UI;

public sealed class GlowTests : WorldTest
{
    readonly RawImage picture = new() { Texture = new(4, 4) };
    readonly GlowEffect glow = new() { siblingOffset = 1 };
    readonly SceneObject canvas;

    public GlowTests()
    {
        canvas = new("Canvas", new RectTransform())
        {
            new Canvas(),
            new SceneObject("Ground", new RectTransform()),
            new SceneObject("Portrait", new RectTransform { SizeDelta = new(50) }) { picture, glow },
        };
        scene.Add(canvas);
        Frames();
    }

    GlowEffectInstance Light => glow.GetOrCreateInstance();

    [Fact]
    public void The_light_lies_right_below_what_shines_and_goes_with_it()
    {
        Assert.Equal(["Ground", "___Portrait__GLOW_INSTANCE__", "Portrait"], canvas.Children.Select(static c => c.Name));
        glow.Transform.LocalPosition = new(7, 0, 0);
        Frames();
        Assert.Equal(7, Light.Transform.LocalPosition.X);
        var first = Light;
        picture.Texture = new(8, 8);
        Frames(2);
        Assert.NotSame(first, Light);
        glow.Object.Active = false;
        Frames(2);
        Assert.Equal(["Ground", "Portrait"], canvas.Children.Select(static c => c.Name));
    }

    [Fact]
    public void It_swells_and_fades_until_it_is_told_to_stop()
    {
        glow.Blink(1, 1, 20);
        glow.Blink(5, 5, 5);    // it blinks already
        Frames(30);
        Assert.InRange(glow.glowSize, 9, 11);
        Frames(30);
        Assert.InRange(glow.glowSize, 18, 20);
        Frames(58);
        Assert.InRange(glow.glowSize, 1, 2);
        glow.StopBlink();
        Frames(2);
        Assert.Equal(10, glow.glowSize);
    }

    [Theory]
    [InlineData(0, 0, 0, 10, 10, 10)]
    [InlineData(0, 0, 10, 10, 10, 0)]    // the other half of a rectangle begins with its slanting edge
    [InlineData(10, 10, 0, 0, 0, 10)]
    public void Triangles_grow_on_each_side_with_what_they_show(float x0, float y0, float x1, float y1, float x2, float y2)
    {
        Vertex[] corners = [Corner(x0, y0), Corner(x1, y1), Corner(x2, y2)];
        GlowEffectInstance.Widen(corners, 5);
        Assert.Equal([Grown(x0, y0), Grown(x1, y1), Grown(x2, y2)], corners.Select(static c => c.Position));
        Assert.All(corners, static c => Assert.True((c.Uv0 - (new Vector2(0.2f) + c.Position.XY() / 50)).Length() < 1e-5f));
        Assert.Equal((new Vector2(0.2f), new Vector2(0.4f)), (corners[0].Uv1, corners[0].Uv2));

        static Vector3 Grown(float x, float y) => new(x * 2 - 5, y * 2 - 5, 0);

        static Vertex Corner(float x, float y) => new(new(x, y, 0), default, new(0.2f + x / 50, 0.2f + y / 50));
    }
}
