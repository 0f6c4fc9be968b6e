namespace Varnhold.Skerrywar.UI;

/// <summary>A cloth that hangs straight down and ends in a point.</summary>
public sealed class Banner : Component
{
    const float line = 5;

    /// <summary>How high the point is, as a part of the cloth's height.</summary>
    const float point = 0.2f;

    static readonly UiPolygon outline = new()
    {
        Name = "Banner", rotations = 1,
        points = [Corner(0.5f, 0), Corner(1, point), Corner(1, 1), Corner(0, 1), Corner(0, point)],
    };

    static readonly PolygonStyle plain = new() { Name = "Plain" };

    static readonly PolygonStyle lined = new()
    {
        Name = "Lined",
        segments = [.. plain.segments, new(1, 0, useBaseColor: 0, Palette.ink), new(1, line, useBaseColor: 0, Palette.ink)],
    };

    // Set by Hanging

    public PolygonMask ground = null!, pattern = null!;

    public Cloth cloth
    {
        get;
        set
        {
            field = value;
            (ground.Colour, pattern.Colour) = (value.tone.light, value.tone.shade);
            pattern.sprite = Pictures.Named(value.pattern + ".shade");
        }
    }

    /// <summary>A banner with its shadow on the ground.</summary>
    public static SceneObject Hanging(RectTransform place, Cloth cloth)
    {
        var shadow = new RectTransform().Fill();
        shadow.OffsetMin = new(0, place.SizeDelta.Y * point / 2);
        PolygonMask ground = Part(lined), pattern = Part(plain);
        return new("Banner", place)
        {
            new Banner { ground = ground, pattern = pattern, cloth = cloth },
            new SceneObject("Shadow", shadow) { new RoundedBox { Radius = 30, Colour = Colour.Clear, Shadow = Relief.cell.shadow } },
            new SceneObject("Cloth", Place.All(line / 2)) { ground },
            new SceneObject("Pattern", Place.All(line / 2)) { pattern },
        };
    }

    /// <summary>Two banners that hang from the upper edge of a card, to the left and right of what stands in its middle.</summary>
    public static SceneObject Pair(float aside)
    {
        return new("Banners", Place.All()) { Hanging(Beside(-aside), Cloth.tide), Hanging(Beside(aside), Cloth.tide) };

        static RectTransform Beside(float x) => new()
        {
            AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), AnchoredPosition = new(x, -150), SizeDelta = new(160, 300),
        };
    }

    /// <summary>Gives all banners of a card one cloth.</summary>
    public static void Dress(SceneObject card, Cloth cloth)
    {
        foreach (var banner in card.AllBelow<Banner>(inactive: true)) banner.cloth = cloth;
    }

    static PolygonMask Part(PolygonStyle style) => new() { polygon = outline, style = style, CatchesPointer = false };

    /// <summary>A corner of the cloth, from (0, 0) at the lower left. Outlines begin upside down.</summary>
    static UiPolygon.Point Corner(float x, float y) => new(default, new(1 - x, 1 - y));
}
