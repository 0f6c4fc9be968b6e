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

    [Fact]
    public void Triangles_grow_on_each_side_with_what_they_show()
    {
        Vertex[] corners = [Corner(0, 0), Corner(0, 10), Corner(10, 10)];
        GlowEffectInstance.Widen(corners, 5);
        Assert.Equal([new(-5, -5, 0), new(-5, 15, 0), new(15, 15, 0)], corners.Select(static c => c.Position));
        Assert.Equal(0.1f, corners[0].Uv0.X, 1e-5f);
        Assert.Equal(0.5f, corners[2].Uv0.Y, 1e-5f);
        Assert.Equal((new Vector2(0.2f), new Vector2(0.4f)), (corners[0].Uv1, corners[0].Uv2));

        static Vertex Corner(float x, float y) => new(new(x, y, 0), default, new(0.2f + x / 50, 0.2f + y / 50));
    }
}
