namespace Varnhold.Skerrywar;

/// <summary>
/// Knows what of the device's screen is hidden, and how the device is held. On a desktop that is nothing, unless a developer tries it.
/// </summary>
public static class MobileScreenDetector
{
    /// <summary>Heard with both.</summary>
    public static event Action<Vector4, bool?>? screenChanged;

    /// <summary>Hidden borders: left, right, top and bottom, in parts of the screen.</summary>
    public static Vector4 SafeAreaInsets { get; private set; }

    /// <summary>Whether the notch is on the left; unknown for a device that lies flat or stands.</summary>
    public static bool? headIsLeft { get; private set; }

    public static void Report(Vector4 insets, bool? headIsLeft)
    {
        (SafeAreaInsets, MobileScreenDetector.headIsLeft) = (insets, headIsLeft);
        screenChanged?.Invoke(insets, headIsLeft);
    }
}
