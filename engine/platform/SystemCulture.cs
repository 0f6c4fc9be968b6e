using System.Globalization;

namespace Engine;

/// <summary>The language and customs of the user's system, as they were when the program started.</summary>
public static class SystemCulture
{
    // The culture is read here, before anything else of this class is called, and so before it is replaced.
    static SystemCulture() => Value = CultureInfo.CurrentUICulture;

    public static CultureInfo Value { get; }

    /// <summary>
    /// Makes the program itself read and write numbers and dates alike on every system. To be called before anything else.
    /// </summary>
    public static void UseInvariant()
    {
        CultureInfo.CurrentCulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.InvariantCulture;
    }
}
