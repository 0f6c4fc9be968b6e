namespace Varnhold.Skerrywar.UI;

/// <summary>Fine rays behind what the player has won. They shoot out from the middle, and turn slowly.</summary>
public static class Rays
{
    /// <summary>How many rays there are in a quarter of the round.</summary>
    const int count = 15;

    /// <summary>The longest ray, in parts of the way from the middle to the edge.</summary>
    const float longest = 1.2f;

    /// <summary>Seconds until the rays have reached the edge.</summary>
    public const float revealTime = 0.9f;

    /// <summary>Their colours: behind what is rare, and behind all else.</summary>
    public static readonly Colour golden = Palette.glow.WithAlpha(0.42f), pale = Palette.paper.WithAlpha(0.22f);

    static readonly Lazy<Sprite> quarter = new(DrawQuarter);

    /// <summary>Rays that fill the screen, whatever its shape.</summary>
    public static SceneObject Build() => new("Rays", Place.InMiddle(2900, 2900))
    {
        new UiFlairGraphic
        {
            sprite = quarter.Value, mode = UiFlairGraphic.FlairMode.Quadrants, pace = 1.6f, Colour = golden,
            CatchesPointer = false,
        },
    };

    /// <summary>Draws the upper left quarter, whose lower right corner is the middle. Its outline is that of the rays.</summary>
    static Sprite DrawQuarter()
    {
        const float spread = 0.35f, thickest = 0.0038f;
        const int steps = 64;
        var outwards = new Texture(steps, 1) { Name = "Outwards" };
        for (var x = 0; x < steps; x++) outwards[x, 0] = new Colour(x / (steps - 1f), 0, 0, 1);
        var (sprite, mesh) = (new Sprite(outwards), new Mesh { Name = "Rays" });
        for (var i = 0; i < count; i++)
        {
            // Rays are uneven, as if drawn by hand, but the same each time.
            var (a, b) = (Uneven(i * 2), Uneven(i * 2 + 1));
            var (sin, cos) = MathF.SinCos((i + 0.5f + spread * (a - 0.5f) * 2) * MathF.PI / 2 / count);
            Vector2 along = new(-cos, sin), across = new Vector2(sin, cos) * thickest * (0.5f + a);
            var (from, middle, to) = (0.2f + 0.12f * b, 0.5f + 0.2f * a, 0.8f + 0.4f * b);
            mesh.AddQuad(Corner(along, from, default), Corner(along, middle, across),
                Corner(along, to, default), Corner(along, middle, -across));
        }
        sprite.Mesh = mesh;
        return sprite;

        Vertex Corner(Vector2 along, float distance, Vector2 aside) =>
            new(sprite.Bounds.PointAt(Vector2.UnitX + along * distance + aside).WithZ(), Vector3.UnitZ, new(distance / longest, 0.5f));
    }

    static float Uneven(int i) => MathF.Abs(MathF.Sin(i * 12.9898f + 4.1f) * 43758.547f) % 1;
}
