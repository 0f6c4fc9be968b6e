using System.Diagnostics;

namespace Varnhold.Skerrywar;

/// <summary>Work that is done again and again beside the main thread.</summary>
/// <remarks>
/// There is no lock and no thread that waits. If no thread has begun a pass when its result is wanted, the caller does it himself; he only
/// waits for a pass that is just running.
/// </remarks>
public abstract class SideWork : IThreadPoolWorkItem
{
    enum Pass { Done, Requested, Running }

    int pass;

    /// <summary>Whether the last pass was broken off by an error, so that its result is of no use.</summary>
    public bool hasFailed { get; private set; }

    /// <summary>Asks for a pass. The data it works on must be left alone until <see cref="Finish"/>.</summary>
    public void Begin()
    {
        Volatile.Write(ref pass, (int)Pass.Requested);
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    void IThreadPoolWorkItem.Execute() => RunIfRequested();

    void RunIfRequested()
    {
        if (Interlocked.CompareExchange(ref pass, (int)Pass.Running, (int)Pass.Requested) != (int)Pass.Requested) return;
        try
        {
            Run();
            hasFailed = false;
        }
        catch (Exception e)
        {
            // Only the first failure is logged: work that fails once may well fail in every frame.
            if (!hasFailed && isWanted) Log.Exception(e, GetType().Name);
            hasFailed = true;
        }
        Volatile.Write(ref pass, (int)Pass.Done);
    }

    /// <summary>Does one pass, on any thread.</summary>
    protected abstract void Run();

    /// <summary>Whether errors matter. They don't once the data is gone that the pass works on.</summary>
    protected virtual bool isWanted => true;

    /// <summary>Returns when no pass is under way any more.</summary>
    /// <returns>False if the running pass takes longer than there is time.</returns>
    public bool Finish(float milliseconds = float.PositiveInfinity)
    {
        RunIfRequested();
        var start = Stopwatch.GetTimestamp();
        var spin = new SpinWait();
        while (Volatile.Read(ref pass) != (int)Pass.Done)
        {
            if (Stopwatch.GetElapsedTime(start).TotalMilliseconds > milliseconds) return false;
            spin.SpinOnce(sleep1Threshold: -1);
        }
        return true;
    }
}
