namespace Varnhold.Skerrywar.UI;

/// <summary>Rings that run outwards from a round button, as on water, to draw the eye there.</summary>
public sealed class Ripple : Component
{
    const int pixels = 128;

    /// <summary>Real seconds that a ring takes from the middle to the rim.</summary>
    const float period = 1.1f;

    static readonly Material field = new(Shader.Named("field"), "Field");
    static readonly Lazy<Texture> disc = new(DrawDisc);

    public DistanceFieldSettings shape = null!;
    public RawImage image = null!;

    /// <summary>Whether the rings run once and then switch off.</summary>
    public bool isSingle;

    double start;

    public static SceneObject Build(RectTransform place)
    {
        var ripple = new Ripple
        {
            image = new() { Texture = disc.Value, Material = field, Colour = Palette.glow, CatchesPointer = false },
            shape = new() { fill = 0, pixelWidth = 3, bands = 2 },
        };
        return new("Ripple", place) { ripple.image, ripple.shape, ripple };
    }

    /// <summary>Draws a disc that holds in each point how deep inside the point lies.</summary>
    static Texture DrawDisc()
    {
        var texture = new Texture(pixels, pixels) { Name = "Disc" };
        for (var y = 0; y < pixels; y++)
            for (var x = 0; x < pixels; x++)
            {
                var depth = 1 - (new Vector2(x + 0.5f, y + 0.5f) / pixels * 2 - Vector2.One).Length();
                texture[x, y] = new Colour(Math.Max(0, depth), 0, 0, 1);
            }
        texture.Changed();
        return texture;
    }

    protected override void OnEnable() => start = Time.RealNow;

    protected override void OnUpdate()
    {
        var run = (Time.RealNow - start) / period;
        if (isSingle && run >= 1)
        {
            Object.Active = false;
            return;
        }
        var at = (float)(run % 1);
        shape.fraction = Maths.Lerp(0.6f, 0.02f, at);
        image.RendererColour = Colour.White.WithAlpha(1 - at);
    }
}
