using SkiaSharp;

namespace Engine;

/// <summary>Paints single pictures, away from the atlases of <see cref="Pictures"/>.</summary>
public static class PaintedPicture
{
    static readonly MadeFiles made = new("Pictures");

    /// <summary>An SVG file in a texture of its own. Works on any thread: the very first picture of a program takes long.</summary>
    /// <param name="path">Below <c>content/</c>.</param>
    /// <param name="scale">Pixels for each one of the file.</param>
    public static Texture Load(string path, float scale = 1)
    {
        var texture = new Texture(0, 0) { Name = path };
        made.Load($"{scale} {VectorPicture.OriginOf(path)}", texture.Read, writer =>
        {
            var picture = VectorPicture.Load(path)[0];
            texture = Paint(picture, scale);
            texture.Write(writer);
            return !picture.IsMissing;
        });
        return texture;
    }

    internal static Texture Paint(VectorPicture picture, float scale)
    {
        using var pixels = Paint((int)(picture.Width * scale), (int)(picture.Height * scale), scale, picture.Paint);
        var texture = new Texture(0, 0) { Name = picture.Name };
        texture.Take(pixels);
        return texture;
    }

    /// <summary>A texture that is painted by code. Works on any thread.</summary>
    /// <param name="area">What of the plane is seen, in units.</param>
    /// <param name="density">Pixels for each unit.</param>
    public static Texture Draw(Rect area, float density, Action<Brush> paint)
    {
        int width = (int)MathF.Ceiling(area.Width * density), height = (int)MathF.Ceiling(area.Height * density);
        using var pixels = Paint(width, height, density, canvas =>
        {
            canvas.Scale(1, -1);
            canvas.Translate(-area.X, -height / density - area.Y);
            paint(new(canvas));
        });
        var texture = new Texture(0, 0);
        texture.Take(pixels);
        return texture;
    }

    /// <summary>Paints into a new bitmap, whose colours are not multiplied by their opacity.</summary>
    internal static SKBitmap Paint(int width, int height, float scale, Action<SKCanvas> paint)
    {
        using var painted = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(painted))
        {
            canvas.Scale(scale);
            paint(canvas);
        }
        var plain = new SKBitmap(painted.Info.WithAlphaType(SKAlphaType.Unpremul));
        painted.PeekPixels().ReadPixels(plain.Info, plain.GetPixels(), plain.RowBytes);
        return plain;
    }
}
