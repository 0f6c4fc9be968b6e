using System.Globalization;

namespace Engine;

/// <summary>The language and customs of the user's system, as they were when the program started.</summary>
public static class SystemCulture
{
    // With this constructor the culture is read before anything here is called, so also before it is replaced.
    static SystemCulture() => Value = CultureInfo.CurrentUICulture;

    public static CultureInfo Value { get; }

    /// <summary>Lets the program itself read and write numbers and dates alike on every system. The first thing it does.</summary>
    public static void UseInvariant()
    {
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }
}
