using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

/// <summary>One picture of a glyph.</summary>
/// <param name="Source">A <see cref="FontFace"/>, the <see cref="Sprite"/> that stands in
/// the line, or nothing for a letter without ink of its own.</param>
/// <param name="Size">Size of an em, or the height of a sprite, in eighths of a pixel.</param>
/// <param name="Shift">How far right of a whole pixel it stands, in quarters.</param>
/// <param name="Outline">Width of a line drawn around it, in quarters of a pixel.</param>
readonly record struct GlyphKey(object? Source, int Glyph, int Size, int Shift, int Outline);

/// <summary>
/// Where a glyph lies on its page, and the way from the pen to its lower left corner in the line. In pixels, with an empty one all round.
/// </summary>
readonly record struct Glyph(int X, int Y, int Width, int Height, int Left, int Bottom)
{
    public bool IsEmpty => Width == 0;
}

/// <summary>A texture of glyphs at the size at which they are seen.</summary>
/// <remarks>
/// A page never moves its glyphs. Once it is full, a new one is begun, and every text moves there before the next frame;
/// what nobody shows any more stays behind.
/// </remarks>
sealed class GlyphPage
{
    const int smallest = 1024, largest = 4096;
    const int framesToLast = 600;

    static readonly SKPaint fill = new() { Color = SKColors.White, IsAntialias = true };
    static readonly SKPaint stroke = new()
    {
        Color = SKColors.White, IsAntialias = true, Style = SKPaintStyle.StrokeAndFill, StrokeJoin = SKStrokeJoin.Round,
    };

    /// <summary>Every glyph is drawn here first, in the upper left corner.</summary>
    static SKBitmap scratch = new(256, 256, SKColorType.Rgba8888, SKAlphaType.Premul);
    static SKCanvas canvas = new(scratch);

    readonly Dictionary<GlyphKey, Glyph> glyphs = [];
    readonly List<Shelf> shelves = [];
    readonly int begunAt = Time.Frame;

    record struct Shelf(int Y, int Height, int Used);

    public GlyphPage(int size) => Texture = new(size, size) { Name = "Glyphs" };

    public static GlyphPage Current { get; private set; } = new(smallest);

    public Texture Texture { get; }

    /// <summary>
    /// Begins a new page, to which all texts move. It is larger if the last one was soon full. False if even the largest is too small for
    /// the letters on the screen.
    /// </summary>
    public static bool Turn()
    {
        var size = Current.Texture.Width;
        if (size == largest && Current.begunAt == Time.Frame)
        {
            Log.Warning("There are more letters on the screen than a glyph page holds, so some are missing");
            return false;
        }
        if (Time.Frame - Current.begunAt < framesToLast) size = Math.Min(size * 2, largest);
        Current = new(size);
        Text.RefreshAll();
        return true;
    }

    /// <summary>Begins a small page again, where the present one was made for more letters than there may be now.</summary>
    public static void Shrink()
    {
        if (Current.Texture.Width == smallest) return;
        Current = new(smallest);
        Text.RefreshAll();
    }

    /// <summary>Gives four corners the place and the picture of a glyph, clockwise from the upper left.</summary>
    /// <param name="across">One pixel to the right; <paramref name="up"/> the same upwards.</param>
    public void Place(Span<Vertex> corners, in Glyph glyph, Vector3 lowerLeft, Vector3 across, Vector3 up)
    {
        (across, up) = (across * glyph.Width, up * glyph.Height);
        var min = new Vector2(glyph.X, glyph.Y) / Texture.Width;
        var max = new Vector2(glyph.X + glyph.Width, glyph.Y + glyph.Height) / Texture.Width;
        (corners[0].Position, corners[0].Uv0) = (lowerLeft + up, new(min.X, max.Y));
        (corners[1].Position, corners[1].Uv0) = (lowerLeft + up + across, max);
        (corners[2].Position, corners[2].Uv0) = (lowerLeft + across, new(max.X, min.Y));
        (corners[3].Position, corners[3].Uv0) = (lowerLeft, min);
    }

    /// <summary>Finds or draws a glyph. False when the page is full.</summary>
    public bool TryGet(in GlyphKey key, out Glyph glyph)
    {
        if (glyphs.TryGetValue(key, out glyph)) return true;
        glyph = key.Source switch
        {
            FontFace face => Draw(face, key),
            Sprite sprite => Draw(sprite, key),
            _ => default,
        };
        if (!glyph.IsEmpty)
        {
            if (!TryPlace(glyph.Width, glyph.Height, out var x, out var y)) return false;
            glyph = glyph with { X = x, Y = y };
            TakeDrawn(glyph, key.Source is Sprite);
        }
        glyphs[key] = glyph;
        return true;
    }

    static Glyph Draw(FontFace face, in GlyphKey key)
    {
        using var path = face.PathOf(key.Glyph, key.Size / 8f);
        if (path is null || path.IsEmpty) return default;
        var width = key.Outline / 4f;
        var shift = key.Shift / 4f;
        var bounds = path.TightBounds;
        bounds.Offset(shift, 0);
        bounds.Inflate(width, width);
        var area = SKRectI.Ceiling(bounds, outwards: true);
        area.Inflate(1, 1);

        Clear(area.Width, area.Height);
        canvas.Translate(shift - area.Left, -area.Top);
        stroke.StrokeWidth = width * 2;
        canvas.DrawPath(path, width > 0 ? stroke : fill);
        return new(0, 0, area.Width, area.Height, area.Left, -area.Bottom);
    }

    static Glyph Draw(Sprite sprite, in GlyphKey key)
    {
        var height = key.Size / 8f;
        var left = 1 + key.Shift / 4f;
        var target = new SKRect(left, 1, left + height * sprite.Area.Width / sprite.Area.Height, 1 + height);
        var (width, rows) = ((int)MathF.Ceiling(target.Right) + 1, (int)MathF.Ceiling(target.Bottom) + 1);
        Clear(width, rows);
        var (size, uv) = (sprite.Texture.Size, sprite.UvArea);
        using var picture = sprite.Texture.ToBitmap(new(uv.Min * size, uv.Size * size));
        using var image = SKImage.FromBitmap(picture);
        canvas.DrawImage(image, target, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return new(0, 0, width, rows, -1, -1);
    }

    /// <summary>Clears the corner of the drawing area, and keeps what is drawn next inside it.</summary>
    static void Clear(int width, int height)
    {
        if (scratch.Width < width || scratch.Height < height)
        {
            var larger = new SKBitmap(Math.Max(scratch.Width, width),
                Math.Max(scratch.Height, height), SKColorType.Rgba8888, SKAlphaType.Premul);
            canvas.Dispose();
            scratch.Dispose();
            (scratch, canvas) = (larger, new(larger));
        }
        else canvas.Restore();
        canvas.Save();
        canvas.ClipRect(new(0, 0, width, height));
        canvas.Clear();
    }

    /// <summary>Copies what was drawn to its place, bottom row first and without the opacity in the colours.</summary>
    void TakeDrawn(in Glyph glyph, bool isPicture)
    {
        var source = MemoryMarshal.Cast<byte, Colour32>(scratch.GetPixelSpan());
        for (var row = 0; row < glyph.Height; row++)
        {
            var from = source.Slice((glyph.Height - 1 - row) * scratch.Width, glyph.Width);
            var to = Texture.Pixels.AsSpan((glyph.Y + row) * Texture.Width + glyph.X, glyph.Width);
            for (var i = 0; i < from.Length; i++)
            {
                var (r, g, b, a) = from[i];
                to[i] = isPicture && a > 0 ? new(Whole(r, a), Whole(g, a), Whole(b, a), a) : new(255, 255, 255, a);
            }
        }
        if (isPicture) PixelEdges.Seal(Texture.Pixels, Texture.Width, glyph.X, glyph.Y, glyph.Width, glyph.Height, padding: 0);
        Texture.Changed(glyph.Y, glyph.Y + glyph.Height);

        static byte Whole(byte part, byte alpha) => (byte)Math.Min(255, (part * 255 + alpha / 2) / alpha);
    }

    /// <summary>Finds room on the lowest shelf that is high enough, but not much too high.</summary>
    bool TryPlace(int width, int height, out int x, out int y)
    {
        var size = Texture.Width;
        (x, y) = (0, 0);
        foreach (ref var shelf in CollectionsMarshal.AsSpan(shelves))
        {
            if (shelf.Height < height || shelf.Height > height * 1.3f + 4 || size - shelf.Used < width) continue;
            (x, y) = (shelf.Used, shelf.Y);
            shelf.Used += width;
            return true;
        }
        var top = shelves.Count == 0 ? 0 : shelves[^1].Y + shelves[^1].Height;
        if (width > size || top + height > size) return false;
        y = top;
        shelves.Add(new(top, height, width));
        return true;
    }
}
