namespace Tests;

/// <summary>What work takes from memory each time that it is done.</summary>
static class Allocations
{
    /// <summary>The least of some rounds. A list that grows once, or a method that is compiled anew, costs one of them alone.</summary>
    public static long Of(Action round)
    {
        var least = long.MaxValue;
        for (var i = 0; i < 10 && least > 0; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            round();
            least = Math.Min(least, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return least;
    }
}
