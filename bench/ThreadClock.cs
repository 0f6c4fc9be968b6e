using System.Runtime.InteropServices;

namespace Bench;

/// <summary>The time that the processor has worked for this thread, which other programs on a busy machine don't lengthen.</summary>
static partial class ThreadClock
{
    const int threadTime = 3;

    struct Moment
    {
        public long Seconds, Nanoseconds;
    }

    /// <summary>Milliseconds. Linux only.</summary>
    public static double Now
    {
        get
        {
            _ = clock_gettime(threadTime, out var now);
            return now.Seconds * 1e3 + now.Nanoseconds / 1e6;
        }
    }

    [LibraryImport("libc")]
    private static partial int clock_gettime(int clock, out Moment time);
}
