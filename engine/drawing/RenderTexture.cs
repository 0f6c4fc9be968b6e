namespace Engine;

public enum TargetFormat { Rgba8, RgbaHalf }

/// <summary>
/// A picture that cameras and draw lists paint into. It lives on the device; <see cref="ReadBack"/> brings the pixels here.
/// </summary>
public sealed class RenderTexture(int width, int height, TargetFormat format = TargetFormat.Rgba8, bool depth = true)
    : Texture(width, height, [])
{
    /// <summary>No side may be longer than this many pixels.</summary>
    public static int LongestSide => Device.Current?.LongestSide ?? 8192;

    public TargetFormat Format => format;

    /// <summary>Whether the texture has a depth and stencil buffer.</summary>
    public bool HasDepth => depth;

    /// <summary>Copies the pixels of a rectangle, or of all, into an ordinary texture. Without a device it stays clear.</summary>
    public Texture ReadBack(Rect? area = null)
    {
        var taken = area ?? new Rect(0, 0, Width, Height);
        var result = new Texture((int)taken.Width, (int)taken.Height) { Name = Name };
        Device.Current?.ReadPixels(this, (int)taken.X, (int)taken.Y, result);
        return result;
    }

    /// <summary>Frees the device's memory; it is taken again at the next use.</summary>
    public void Release() => Device.Current?.Forget(this);
}
