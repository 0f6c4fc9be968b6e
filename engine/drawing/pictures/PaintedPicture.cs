using SkiaSharp;
using Svg.Skia;

namespace Engine;

/// <summary>Paints single pictures, away from the atlases of <see cref="Pictures"/>.</summary>
public static class PaintedPicture
{
    /// <summary>An SVG file in a texture of its own. Works on any thread: the very first picture of a program takes long.</summary>
    /// <param name="path">Below <c>content/</c>.</param>
    /// <param name="scale">Pixels for each one of the file.</param>
    public static Texture Load(string path, float scale = 1)
    {
        using var file = new SKSvg();
        if (Content.Bytes(path) is not { } bytes || file.Load(new MemoryStream(bytes)) is not { } picture) return Texture.White;
        var size = picture.CullRect.Size;
        using var painted = new SKBitmap(new SKImageInfo((int)(size.Width * scale), (int)(size.Height * scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(painted))
        {
            canvas.Scale(scale);
            canvas.DrawPicture(picture);
        }
        using var plain = new SKBitmap(painted.Info.WithAlphaType(SKAlphaType.Unpremul));
        painted.PeekPixels().ReadPixels(plain.Info, plain.GetPixels(), plain.RowBytes);
        var texture = new Texture(0, 0) { Name = path };
        texture.Take(plain);
        return texture;
    }
}
