using Qel.Utilities;

namespace Varnhold.Skerrywar.UI;

/// <summary>Small signs on and beside other things: pictures, dots, figures, stars, bars.</summary>
public static class Marks
{
    /// <summary>A picture in its own colours.</summary>
    public static SceneObject Icon(RectTransform place, string picture) =>
        new(picture, place) { new Picture { Sprite = Pictures.Named(picture) } };

    /// <summary>A sign in one colour, ink unless said otherwise.</summary>
    public static SceneObject Mark(RectTransform place, string picture, Colour? colour = null)
    {
        // these point to where the text goes on, so they are mirrored with it
        var image = picture is "arrow" or "chevron" ? new Image() : new Picture();
        (image.Sprite, image.Colour, image.CatchesPointer) = (Pictures.Named(picture), colour ?? Palette.ink, false);
        return new(picture, place) { image };
    }

    /// <summary>The dot for "something new", with a number if it counts something. Sits at the upper right.</summary>
    public static SceneObject News(RectTransform place, int count = 0)
    {
        var dot = new SceneObject("News", place) { Panels.Badge(rim: 4, Palette.ember) };
        if (count > 0) dot.Add(Figure(count, 32));
        return dot;
    }

    /// <summary>A number of charges, levels or people. Sits at the lower right.</summary>
    public static SceneObject Counter(RectTransform place, int count) =>
        new("Counter", place) { Panels.Badge(rim: 4), Figure(count, 32) };

    static SceneObject Figure(int count, float size) => new("Figure", new RectTransform().Fill(6))
    {
        Lettering.Name(Words.Plain(IntStringCache.GetNumber(count)), size, Palette.paper),
    };

    /// <summary>A row of stars as high as its place.</summary>
    /// <param name="won">A bit for each star that is won.</param>
    public static SceneObject Stars(RectTransform place, int won, int count = 3)
    {
        var stars = new SceneObject("Stars", place) { new RowLayout { Spacing = -2 } };
        var size = new Vector2(place.SizeDelta.Y);
        for (var i = 0; i < count; i++) stars.Add(Icon(new RectTransform { SizeDelta = size }, (won >> i & 1) != 0 ? "star" : "star-open"));
        return stars;
    }

    /// <summary>A dashed line that ties a chosen control to what it has opened beside it.</summary>
    public static SceneObject Dashes(RectTransform place) => new("Dashes", place)
    {
        new SimpleCurve
        {
            sprite = Pictures.Named("dash"), width = 8, Colour = Palette.paper, CatchesPointer = false,
            points = [new(new(0, 0.5f), default, Vector2.UnitX), new(new(1, 0.5f), default, Vector2.UnitX)],
        },
    };

    /// <summary>A dashed ring, where somebody could be.</summary>
    public static SceneObject DashedRing(RectTransform place, Colour? colour = null)
    {
        const float round = 0.5523f;    // makes a quarter of a circle of a bend
        var reach = place.SizeDelta.X / 2 * round;
        return new("Ring", place)
        {
            new SimpleCurve
            {
                sprite = Pictures.Named("dash"), width = 6, Colour = colour ?? Palette.softInk, CatchesPointer = false,
                points =
                [
                    new(new(1, 0.5f), default, new(0, reach)), new(new(0.5f, 1), default, new(-reach, 0)),
                    new(new(0, 0.5f), default, new(0, -reach)), new(new(0.5f, 0), default, new(reach, 0)),
                    new(new(1, 0.5f), default, new(0, reach)),
                ],
            },
        };
    }

    /// <summary>An amount on a scale.</summary>
    /// <param name="parts">How many parts the ticks make; 1 for no ticks.</param>
    public static SceneObject Bar(RectTransform place, float amount, int parts) => new("Bar", place)
    {
        new ScaleBar
        {
            Amount = amount,
            Parts = parts, Line = 5, Tick = 4, LineColour = Palette.ink,
            Colour = Palette.paper, FillColour = Palette.lamp, CatchesPointer = false,
        },
    };
}
