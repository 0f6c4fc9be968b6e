namespace Varnhold.Skerrywar;

/// <summary>On what kind of device the game runs.</summary>
public static class PlatformInfo
{
    /// <summary>The smallest screen of a tablet, in inches from corner to corner.</summary>
    const float SmallestTablet = 8.3f;

    public static EPlatform Current { get; } = Detect();

    /// <summary>Whether the device belongs to any of these kinds.</summary>
    public static bool IsPlatform(EPlatform kinds) => (Current & kinds) != 0;

    static EPlatform Detect()
    {
        var tablet = IsTablet(Screen.Size, Screen.DotsPerInch);
        if (OperatingSystem.IsAndroid()) return tablet ? EPlatform.AndroidTablet : EPlatform.AndroidPhone;
        if (OperatingSystem.IsIOS()) return tablet ? EPlatform.IOSTablet : EPlatform.IOSPhone;
        if (OperatingSystem.IsMacOS()) return EPlatform.Mac;
        return OperatingSystem.IsLinux() ? EPlatform.Linux : EPlatform.Windows;
    }

    internal static bool IsTablet(Vector2 pixels, float dotsPerInch) =>
        dotsPerInch > 0 && (pixels / dotsPerInch).Length() >= SmallestTablet;
}
