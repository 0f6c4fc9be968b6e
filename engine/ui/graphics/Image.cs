namespace Engine;

public enum ImageMode
{
    /// <summary>Stretched over the rectangle.</summary>
    Plain,

    /// <summary>The sprite's borders keep their width, the rest is stretched between them.</summary>
    Sliced,

    /// <summary>Repeated from the middle outwards. Neighbours mirror each other, so that their edges meet; the last ones are cut.</summary>
    Tiled,

    /// <summary>Shown from the left up to <see cref="Image.FillAmount"/>.</summary>
    FilledHorizontal,

    /// <summary>Shown from the bottom.</summary>
    FilledVertical,

    /// <summary>Shown clockwise from the top.</summary>
    FilledRadial,
}

/// <summary>Shows a sprite; without one, a plain area.</summary>
public class Image : Graphic
{
    /// <summary>A sprite with so many pixels a unit is as large in the interface as in its file.</summary>
    const float PixelsPerUnit = 100;

    /// <summary>The most tiles along one side; if there would be more, they are enlarged.</summary>
    const int MostTiles = 100;

    public Sprite? Sprite
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            MarkVerticesDirty();
            MarkMaterialDirty();
        }
    }

    public ImageMode Mode
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>How much of a filled image is seen, 0 to 1.</summary>
    public float FillAmount
    {
        get;
        set => Write(ref field, Math.Clamp(value, 0, 1));
    } = 1;

    /// <summary>Whether the image is filled from the right, from the top, or counter-clockwise.</summary>
    public bool FillsBackwards
    {
        get;
        set => Write(ref field, value);
    }

    /// <summary>Width and height of each picture of a tiled image. On an axis where it is 0, one picture fills the rectangle.</summary>
    public Vector2 TileSize
    {
        get;
        set => Write(ref field, value);
    }

    public override Texture? MainTexture => Sprite?.Texture;

    float UnitsPerPixel => Sprite is null ? 1 : PixelsPerUnit / Sprite.PixelsPerUnit;

    protected override void Fill(Mesh mesh)
    {
        var rect = RectTransform.Rect;
        var uv = Sprite?.UvArea ?? new(0, 0, 1, 1);
        switch (Mode)
        {
            case ImageMode.Sliced when Sprite is not null: FillSliced(mesh, rect, uv, Sprite); break;
            case ImageMode.Tiled when Sprite is not null: FillTiled(mesh, rect, uv); break;
            case ImageMode.FilledHorizontal: FillPart(mesh, rect, uv, new(FillAmount, 1)); break;
            case ImageMode.FilledVertical: FillPart(mesh, rect, uv, new(1, FillAmount)); break;
            case ImageMode.FilledRadial: mesh.AddWedge(rect, uv, Colour, FillAmount, FillsBackwards); break;
            default: mesh.AddRectangle(rect, uv, Colour); break;
        }
    }

    void FillPart(Mesh mesh, Rect rect, Rect uv, Vector2 part)
    {
        if (FillAmount == 0) return;
        var from = FillsBackwards ? Vector2.One - part : Vector2.Zero;
        mesh.AddRectangle(new(rect.PointAt(from), rect.Size * part), new(uv.PointAt(from), uv.Size * part), Colour);
    }

    void FillSliced(Mesh mesh, Rect rect, Rect uv, Sprite sprite)
    {
        var (border, pixels) = (sprite.Border, sprite.Area.Size);
        // Borders that don't fit shrink together, on each axis for itself.
        var units = new Vector2(UnitsPerPixel) * Vector2.Min(Vector2.One, rect.Size
            / Vector2.Max(new Vector2(border.Left + border.Right, border.Bottom + border.Top) * UnitsPerPixel, new(float.Epsilon)));
        ReadOnlySpan<float> x = [rect.X, rect.X + border.Left * units.X, rect.X + rect.Width - border.Right * units.X, rect.X + rect.Width];
        ReadOnlySpan<float> y =
            [rect.Y, rect.Y + border.Bottom * units.Y, rect.Y + rect.Height - border.Top * units.Y, rect.Y + rect.Height];
        ReadOnlySpan<float> u = [0, border.Left / pixels.X, 1 - border.Right / pixels.X, 1];
        ReadOnlySpan<float> v = [0, border.Bottom / pixels.Y, 1 - border.Top / pixels.Y, 1];
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 3; column++)
            {
                Vector2 min = new(x[column], y[row]), max = new(x[column + 1], y[row + 1]);
                if (max.X <= min.X || max.Y <= min.Y) continue;
                mesh.AddRectangle(Rect.Between(min, max),
                    Rect.Between(uv.PointAt(new(u[column], v[row])), uv.PointAt(new(u[column + 1], v[row + 1]))), Colour);
            }
    }

    void FillTiled(Mesh mesh, Rect rect, Rect uv)
    {
        if (rect.Width <= 0 || rect.Height <= 0) return;
        var (tile, start) = (Vector2.Max(TileSize, rect.Size / MostTiles), rect.Centre);
        if (TileSize.X <= 0) (tile.X, start.X) = (rect.Width, rect.X);
        if (TileSize.Y <= 0) (tile.Y, start.Y) = (rect.Height, rect.Y);
        var (first, end) = ((rect.Min - start) / tile, (rect.Max - start) / tile);
        for (var y = MathF.Floor(first.Y); y < end.Y; y++)
            for (var x = MathF.Floor(first.X); x < end.X; x++)
            {
                Vector2 cell = new(x, y), from = Vector2.Max(cell, first), to = Vector2.Min(cell + Vector2.One, end);
                var mirrored = new Vector2(Math.Abs(x % 2), Math.Abs(y % 2));
                mesh.AddRectangle(Rect.Between(start + from * tile, start + to * tile),
                    Rect.Between(uv.PointAt(Vector2.Abs(from - cell - mirrored)), uv.PointAt(Vector2.Abs(to - cell - mirrored))), Colour);
            }
    }
}
