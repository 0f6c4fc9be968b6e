using System.Buffers.Binary;
using System.Text;
using Engine;
using SkiaSharp;
using Svg.Skia;

namespace Varnhold.Skerrywar.App;

/// <summary>The game's own picture, in the kinds of files that desktops show. The archives for players bring them.</summary>
static class Emblem
{
    /// <summary>The picture's size for each entry of a Mac's icon.</summary>
    static readonly (string kind, int size)[] macSizes =
        [("ic11", 32), ("ic12", 64), ("ic07", 128), ("ic13", 256), ("ic08", 256), ("ic14", 512), ("ic09", 512), ("ic10", 1024)];

    static readonly int[] windowsSizes = [16, 20, 24, 32, 40, 48, 64, 256];

    /// <summary>Macs leave more room around a picture than the drawing does.</summary>
    const float macScale = 0.86f;

    public static void Write(string folder)
    {
        using var file = new SKSvg();
        var drawing = file.Load(Content.FullPath("pictures/window/emblem.svg"))!;
        File.WriteAllBytes(Path.Combine(folder, "emblem.png"), Paint(drawing, 256));
        WriteMac(Path.Combine(folder, "emblem.icns"), drawing);
        WriteWindows(Path.Combine(folder, "emblem.ico"), drawing);
    }

    static void WriteMac(string path, SKPicture drawing)
    {
        var entries = macSizes.Select(entry => (entry.kind, png: Paint(drawing, entry.size, macScale))).ToList();
        using var file = File.Create(path);
        WriteHead("icns", entries.Sum(static entry => 8 + entry.png.Length));
        foreach (var (kind, png) in entries)
        {
            WriteHead(kind, png.Length);
            file.Write(png);
        }

        void WriteHead(string kind, int length)
        {
            file.Write(Encoding.ASCII.GetBytes(kind));
            Span<byte> whole = stackalloc byte[4];
            BinaryPrimitives.WriteInt32BigEndian(whole, 8 + length);
            file.Write(whole);
        }
    }

    static void WriteWindows(string path, SKPicture drawing)
    {
        const short icon = 1, planes = 1, bits = 32;
        var pictures = windowsSizes.Select(size => Paint(drawing, size)).ToList();
        using var file = new BinaryWriter(File.Create(path));
        file.Write((short)0);
        file.Write(icon);
        file.Write((short)pictures.Count);
        var start = 6 + 16 * pictures.Count;
        foreach (var (size, png) in windowsSizes.Zip(pictures))
        {
            file.Write((byte)size);     // 0 stands for 256
            file.Write((byte)size);
            file.Write((short)0);
            file.Write(planes);
            file.Write(bits);
            file.Write(png.Length);
            file.Write(start);
            start += png.Length;
        }
        foreach (var png in pictures) file.Write(png);
    }

    /// <returns>The drawing as a square PNG picture.</returns>
    static byte[] Paint(SKPicture drawing, int size, float scale = 1)
    {
        using var picture = new SKBitmap(size, size);
        using (var canvas = new SKCanvas(picture))
        {
            canvas.Translate(size * (1 - scale) / 2, size * (1 - scale) / 2);
            canvas.Scale(size * scale / drawing.CullRect.Width);
            canvas.DrawPicture(drawing);
        }
        using var png = picture.Encode(SKEncodedImageFormat.Png, quality: 100);
        return png.ToArray();
    }
}
