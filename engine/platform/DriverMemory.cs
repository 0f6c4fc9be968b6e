using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Memory that others than .NET take, above all a driver that paints with the processor.</summary>
public static partial class DriverMemory
{
    /// <summary>
    /// Gives back to the system what is free, as after much was made. Linux alone has to be asked, and may hold up others for a moment.
    /// </summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { _ = Trim(kept: 0); }
        catch (EntryPointNotFoundException) { }    // this Linux does it by itself
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
