namespace Varnhold.Skerrywar.UI;

/// <summary>A cloth that hangs straight down and ends in a point.</summary>
public sealed class Banner : Component
{
    const float line = 5;

    /// <summary>Half the width over which one colour turns into the next, so that slanting edges are smooth.</summary>
    const float soft = 0.7f;

    /// <summary>How high the point is, as a part of the cloth's height.</summary>
    const float usualPoint = 0.2f;

    static readonly UiPolygon outline = Shape(usualPoint);

    static readonly PolygonStyle plain = new()
    {
        Name = "Plain",
        segments = [new(0, 0, 1, Colour.White), new(1, -2 * soft, 1, Colour.White), new(1, 0, 1, Colour.White.WithAlpha(0))],
    };

    static readonly PolygonStyle lined = new()
    {
        Name = "Lined",
        segments =
        [
            new(0, 0, 1, Colour.White), new(1, -soft, 1, Colour.White),
            new(1, soft, 0, Palette.ink), new(1, line - soft, 0, Palette.ink), new(1, line + soft, 0, Palette.ink.WithAlpha(0)),
        ],
    };

    static readonly PolygonStyle stitched = new()
    {
        Name = "Stitched", borderMode = PolygonStyle.BorderMode.BorderTiled,
        segments = [new(1, -14, 1, Colour.White, v: 0), new(1, -10, 1, Colour.White, v: 1)],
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
            pattern.Enabled = value.pattern is not null;
            if (pattern.Enabled) pattern.sprite = Middle(Pictures.Named(value.pattern + ".shade"));
        }
    }

    /// <summary>Cuts the sides of a square pattern off, so that it isn't stretched with the cloth.</summary>
    Sprite Middle(Sprite square)
    {
        var shape = ((RectTransform)Transform).SizeDelta;
        var (part, whole) = (shape / Math.Max(shape.X, shape.Y), square.UvArea);
        return new(square.Texture, square.Area, square.Pivot) { UvArea = new(whole.PointAt((Vector2.One - part) / 2), whole.Size * part) };
    }

    /// <summary>A banner with its shadow on the ground.</summary>
    /// <param name="point">How high the point is, as a part of the cloth's height.</param>
    public static SceneObject Hanging(RectTransform place, Cloth cloth, float point = usualPoint)
    {
        var shape = point == usualPoint ? outline : Shape(point);
        var shadow = new RectTransform().Fill();
        shadow.OffsetMin = new(0, place.SizeDelta.Y * point / 2);
        PolygonMask ground = Part(lined, shape), pattern = Part(plain, shape);
        var banner = new Banner { ground = ground, pattern = pattern };
        var hanging = new SceneObject("Banner", place)
        {
            banner,
            new SceneObject("Shadow", shadow) { new RoundedBox { Radius = 30, Colour = Colour.Clear, Shadow = Relief.cell.shadow } },
            new SceneObject("Cloth", Place.All(line / 2)) { ground },
            new SceneObject("Pattern", Place.All(line / 2)) { pattern },
        };
        banner.cloth = cloth;
        return hanging;
    }

    /// <summary>Two banners that hang from the upper edge of a card, to the left and right of what stands in its middle.</summary>
    public static SceneObject Pair(float aside)
    {
        return new("Banners", Place.All()) { Beside(-aside), Beside(aside) };

        static SceneObject Beside(float x)
        {
            var corner = new Vector2(0.5f, 1);
            var place = new RectTransform
            {
                AnchorMin = corner, AnchorMax = corner, AnchoredPosition = new(x, -150), SizeDelta = new(160, 300),
            };
            var banner = Hanging(place, Cloth.tide);
            banner.Add(Stitches());
            return banner;
        }
    }

    /// <summary>The seam along the edges of a cloth, which its object fills.</summary>
    /// <param name="point">How high the point is, as a part of the cloth's height.</param>
    public static SceneObject Stitches(float point = usualPoint)
    {
        var stitches = Part(stitched, Shape(point));
        (stitches.sprite, stitches.Colour) = (Pictures.Named("dash"), Palette.paper.WithAlpha(0.6f));
        return new("Stitches", Place.All()) { stitches };
    }

    /// <summary>Gives all banners of a card one cloth.</summary>
    public static void Dress(SceneObject card, Cloth cloth)
    {
        foreach (var banner in card.AllBelow<Banner>(inactive: true)) banner.cloth = cloth;
    }

    static PolygonMask Part(PolygonStyle style, UiPolygon shape) => new() { polygon = shape, style = style, CatchesPointer = false };

    static UiPolygon Shape(float point) => new()
    {
        Name = "Banner", rotations = 1,
        points = [Corner(0.5f, 0), Corner(1, point), Corner(1, 1), Corner(0, 1), Corner(0, point)],
    };

    /// <summary>A corner of the cloth, from (0, 0) at the lower left. Outlines begin upside down.</summary>
    static UiPolygon.Point Corner(float x, float y) => new(default, new(1 - x, 1 - y));
}
