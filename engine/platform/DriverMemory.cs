using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Memory that others than .NET take, above all a driver that paints with the processor.</summary>
public static partial class DriverMemory
{
    /// <summary>The numbers by which Linux knows how many heaps there may be, and from which size on a thing has memory of its own.</summary>
    const int mostHeaps = -8, ownMemoryFrom = -3;

    /// <summary>
    /// Lets all threads share one heap. Linux would give each its own, most of which stays empty but taken. And no picture lies among
    /// small things, which would keep its place from others once it is gone. To be called before there are many threads.
    /// </summary>
    public static void Share()
    {
        const int quarterMegabyte = 1 << 18;
        if (!OperatingSystem.IsLinux()) return;
        try { _ = (Set(mostHeaps, 1), Set(ownMemoryFrom, quarterMegabyte)); }
        catch (EntryPointNotFoundException) { }    // this Linux does without being asked
    }

    /// <summary>Gives back to the system what is free. Takes longer than a frame has.</summary>
    public static void GiveBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { _ = Trim(0); }
        catch (EntryPointNotFoundException) { }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int Set(int what, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);
}
