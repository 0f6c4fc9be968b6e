using System.Diagnostics;

namespace Varnhold.Skerrywar;

/// <summary>Work that is done again and again beside the main thread.</summary>
/// <remarks>
/// There is no lock and no thread that waits. A pass that no thread has begun when its result is wanted is done by whoever
/// wants it; only one that is just running is waited for.
/// </remarks>
public abstract class SideWork : IThreadPoolWorkItem
{
    enum Pass { Done, Requested, Running }

    int pass;

    /// <summary>The last pass was broken off by an error, and what it has made is of no use.</summary>
    public bool hasFailed { get; private set; }

    /// <summary>Asks for a pass. What it works on must be left alone until <see cref="Finish"/>.</summary>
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
            // What fails once may well fail in every frame.
            if (!hasFailed && isWanted) Log.Exception(e, GetType().Name);
            hasFailed = true;
        }
        Volatile.Write(ref pass, (int)Pass.Done);
    }

    /// <summary>One pass, on any thread.</summary>
    protected abstract void Run();

    /// <summary>Cleared when what it works on is gone, which may well break a pass off.</summary>
    protected virtual bool isWanted => true;

    /// <summary>Sees to it that no pass is under way.</summary>
    /// <returns>False if the running one takes longer than there is time.</returns>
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
