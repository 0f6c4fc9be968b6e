namespace Varnhold.Skerrywar;

/// <summary>What can be expected of the machine's graphics.</summary>
public static class GraphicsTier
{
    const int smallHeight = 800;

    /// <summary>Stays on once it was seen.</summary>
    internal static bool isKnownLowEnd;

    /// <summary>The device speaks OpenGL ES 2 and nothing newer.</summary>
    public static bool IsLowEndGraphics => isKnownLowEnd |= Screen.DeviceVersion.StartsWith("OpenGL ES 2", StringComparison.Ordinal);

    public static bool IsSmallScreen => Screen.Height < smallHeight;
}
