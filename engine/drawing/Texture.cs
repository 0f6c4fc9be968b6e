using System.Runtime.InteropServices;
using SkiaSharp;

namespace Engine;

public enum TextureFilter { Point, Linear }

public enum TextureWrap { Clamp, Repeat }

/// <summary>A picture with its pixels at hand. Row 0 is the bottom one. After writing to it, call <see cref="Resource.Changed"/>.</summary>
public class Texture : Resource
{
    Colour32[]? pixels;

    /// <summary>Files come out as small as with all filters, but in a fifth of the time.</summary>
    static readonly SKPngEncoderOptions quickPng = new(SKPngEncoderFilterFlags.Sub, 4);

    public Texture(int width, int height)
    {
        Width = width;
        Height = height;
        Pixels = new Colour32[width * height];
    }

    /// <summary>Makes a texture whose pixels live on the device.</summary>
    private protected Texture(int width, int height, Colour32[] pixels) => (Width, Height, Pixels) = (width, height, pixels);

    /// <summary>What a shader sees where no texture was set.</summary>
    public static Texture White { get; } = Filled("White", Colour32.White);

    public static Texture Transparent { get; } = Filled("Transparent", default);

    static Texture Filled(string name, Colour32 colour) => new(1, 1) { Name = name, Pixels = [colour] };

    public int Width { get; private protected set; }

    public int Height { get; private protected set; }

    public Vector2 Size => new(Width, Height);

    /// <remarks>Those that can be read again, or that nobody will read, are only here until the device has them.</remarks>
    public Colour32[] Pixels
    {
        get => pixels ??= ReadAgain?.Invoke() ?? new Colour32[Width * Height];
        private protected set => pixels = value;
    }

    /// <summary>Gives the pixels once more, for as long as they don't change. Null where nobody has kept them.</summary>
    internal Func<Colour32[]>? ReadAgain { get; set; }

    /// <summary>Whether the pixels are only written and shown, never read. They turn clear once the device has them.</summary>
    public bool IsOnlyShown { get; set; }

    public TextureFilter Filter { get; set; } = TextureFilter.Linear;

    public TextureWrap Wrap { get; set; } = TextureWrap.Clamp;

    /// <summary>Whether smaller versions are kept for drawing from afar.</summary>
    public bool HasMipmaps { get; init; }

    /// <summary>Whether the device does without the largest version, as nothing is drawn that large. For what doesn't change.</summary>
    internal bool IsHalved
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Changed();
        }
    }

    public Colour32 this[int x, int y]
    {
        get => Pixels[y * Width + x];
        set => Pixels[y * Width + x] = value;
    }

    /// <summary>The first row that the device has not seen as it is now, and the one after the last.</summary>
    int staleFrom, staleTo = int.MaxValue;

    public override void Changed() => Changed(0, int.MaxValue);

    /// <summary>To be called after writing only into some rows. The device takes over no others.</summary>
    public void Changed(int firstRow, int endRow)
    {
        (staleFrom, staleTo) = staleTo == 0 ? (firstRow, endRow) : (Math.Min(staleFrom, firstRow), Math.Max(staleTo, endRow));
        base.Changed();
    }

    /// <summary>Tells the device which rows have changed since it last asked.</summary>
    internal (int First, int Count) TakeStaleRows()
    {
        var first = staleFrom;
        var count = Math.Min(staleTo, Height) - first;
        (staleFrom, staleTo) = (0, 0);
        return (first, count);
    }

    /// <summary>Whether only the device has them now.</summary>
    internal bool ArePixelsGone => pixels is null;

    /// <summary>To be called once the device has all pixels.</summary>
    internal void DropPixels()
    {
        if (ReadAgain is not null || IsOnlyShown) pixels = null;
    }

    /// <summary>A new size; the old pixels are gone.</summary>
    public void Resize(int width, int height)
    {
        (Width, Height) = (width, height);
        Pixels = new Colour32[width * height];
        Changed();
    }

    /// <summary>The colour between the four pixels around a point from (0, 0) to (1, 1).</summary>
    public Colour Sample(Vector2 uv)
    {
        var at = uv * Size - new Vector2(0.5f);
        int x = (int)MathF.Floor(at.X), y = (int)MathF.Floor(at.Y);
        var (fx, fy) = (at.X - x, at.Y - y);
        return Colour.Lerp(Colour.Lerp(Pixel(x, y), Pixel(x + 1, y), fx), Colour.Lerp(Pixel(x, y + 1), Pixel(x + 1, y + 1), fx), fy);
    }

    Colour32 Pixel(int x, int y) => Wrap == TextureWrap.Repeat
        ? this[(x % Width + Width) % Width, (y % Height + Height) % Height]
        : this[Math.Clamp(x, 0, Width - 1), Math.Clamp(y, 0, Height - 1)];

    /// <summary>Each pixel of the smaller version stands for four of the larger one.</summary>
    internal static Colour32[] Halve(ReadOnlySpan<Colour32> large, int width, int height)
    {
        const uint even = 0x00ff00ff, half = 0x00020002;    // every other byte leaves room for the sum of four
        var pixels = MemoryMarshal.Cast<Colour32, uint>(large);
        var (columns, rows) = (Math.Max(1, width / 2), Math.Max(1, height / 2));
        var (right, up) = (width > 1 ? 1 : 0, height > 1 ? width : 0);
        var small = new Colour32[columns * rows];
        var target = MemoryMarshal.Cast<Colour32, uint>(small.AsSpan());
        for (var y = 0; y < rows; y++)
        {
            for (var x = 0; x < columns; x++)
            {
                var at = 2 * y * width + 2 * x;
                var (a, b, c, d) = (pixels[at], pixels[at + right], pixels[at + up], pixels[at + up + right]);
                var first = (a & even) + (b & even) + (c & even) + (d & even) + half;
                var second = (a >> 8 & even) + (b >> 8 & even) + (c >> 8 & even) + (d >> 8 & even) + half;
                target[y * columns + x] = first >> 2 & even | (second >> 2 & even) << 8;
            }
        }
        return small;
    }

    /// <summary>Replaces size and pixels by those of a PNG picture. False, and unchanged, if it is none.</summary>
    public bool Decode(ReadOnlySpan<byte> png)
    {
        var size = SKBitmap.DecodeBounds(png);
        using var picture = size.IsEmpty
            ? null
            : SKBitmap.Decode(png, new SKImageInfo(size.Width, size.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        return picture is not null && Take(picture);
    }

    /// <summary>Takes over the pixels of a bitmap in RGBA, turned so that row 0 is the bottom one.</summary>
    internal bool Take(SKBitmap picture)
    {
        Resize(picture.Width, picture.Height);
        var source = MemoryMarshal.Cast<byte, Colour32>(picture.GetPixelSpan());
        var stride = picture.RowBytes / 4;
        for (var y = 0; y < Height; y++) source.Slice((Height - 1 - y) * stride, Width).CopyTo(Pixels.AsSpan(y * Width));
        return true;
    }

    /// <summary>Replaces size and pixels by those that <see cref="Write"/> has written.</summary>
    internal void Read(BinaryReader reader)
    {
        Resize(reader.ReadInt32(), reader.ReadInt32());
        reader.ReadExactly(MemoryMarshal.AsBytes(Pixels.AsSpan()));
    }

    internal void Write(BinaryWriter writer)
    {
        writer.Write(Width);
        writer.Write(Height);
        writer.Write(MemoryMarshal.AsBytes(Pixels.AsSpan()));
    }

    public byte[] EncodePng()
    {
        using var picture = ToBitmap(new(0, 0, Width, Height));
        using var pixels = picture.PeekPixels();
        using var data = pixels.Encode(quickPng);
        return data!.ToArray();
    }

    /// <summary>A part of the pixels as a bitmap, top row first.</summary>
    internal SKBitmap ToBitmap(Rect area)
    {
        var (left, bottom, width, height) = (Maths.Round(area.X), Maths.Round(area.Y), Maths.Round(area.Width), Maths.Round(area.Height));
        var picture = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        unsafe
        {
            var target = new Span<Colour32>((void*)picture.GetPixels(), width * height);
            for (var y = 0; y < height; y++) Pixels.AsSpan((bottom + height - 1 - y) * Width + left, width).CopyTo(target[(y * width)..]);
        }
        return picture;
    }
}
