namespace Varnhold.Skerrywar.UI;

/// <summary>The pattern woven into a ribbon with a notch at its end: a hero's own, again and again.</summary>
public sealed class RibbonPattern : Graphic
{
    /// <summary>Depth of the notch and side of the pattern's square, in parts of the ribbon's height.</summary>
    const float notch = 0.35f, side = 2;

    public Cloth cloth
    {
        get;
        set
        {
            field = value;
            MarkAllDirty();
        }
    }

    Sprite? Pattern => cloth.pattern is null ? null : Pictures.Named(cloth.pattern + ".shade");

    public override Texture? MainTexture => Pattern?.Texture;

    protected override void Fill(Mesh mesh)
    {
        if (Pattern is not { } pattern) return;
        var ribbon = RectTransform.Rect;
        var (middle, inner) = (ribbon.Centre.Y, ribbon.Max.X - notch * ribbon.Height);
        // A shape with a dent can't be cut as a whole, but each half of it can. The corners go clockwise.
        ReadOnlySpan<Vector2> upper = [new(ribbon.X, middle), new(ribbon.X, ribbon.Max.Y), ribbon.Max, new(inner, middle)];
        ReadOnlySpan<Vector2> lower = [ribbon.Min, new(ribbon.X, middle), new(inner, middle), new(ribbon.Max.X, ribbon.Y)];
        var size = side * ribbon.Height;
        var square = new Rect(ribbon.X, middle - size / 2, size, size);
        mesh.AddPattern(upper, square, pattern.UvArea, cloth.tone.shade * Colour);
        mesh.AddPattern(lower, square, pattern.UvArea, cloth.tone.shade * Colour);
    }
}
