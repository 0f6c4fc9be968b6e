namespace Varnhold.Skerrywar;

/// <summary>What the game may ask of the machine's graphics.</summary>
public static class GraphicsTier
{
    const int smallHeight = 800;

    /// <summary>Whether a weak device was seen. Stays on from then on.</summary>
    internal static bool isKnownLowEnd;

    /// <summary>Whether the device speaks OpenGL ES 2 and nothing newer.</summary>
    public static bool IsLowEndGraphics => isKnownLowEnd |= Screen.IsPaintedByProcessor
        || Screen.DeviceVersion.StartsWith("OpenGL ES 2", StringComparison.Ordinal);

    public static bool IsSmallScreen => Screen.Height < smallHeight;
}
