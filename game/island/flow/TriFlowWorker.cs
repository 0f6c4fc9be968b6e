using System.Diagnostics;

namespace Varnhold.Skerrywar.TriFlow;

/// <summary>Runs the passes of a flow field beside the main thread.</summary>
/// <remarks>
/// There is no lock and no thread that waits. A pass that no thread has begun when its result is wanted is done by whoever
/// wants it; only one that is just running is waited for, and never without end.
/// </remarks>
sealed class TriFlowWorker(NavigationMesh mesh) : IThreadPoolWorkItem
{
    enum Pass { Done, Requested, Running }

    public readonly TriFlowBuilder builder = new(mesh);

    int pass;

    /// <summary>The last pass was broken off by an error, and its field is of no use.</summary>
    public bool hasFailed { get; private set; }

    /// <summary>Asks for a pass. The builder must be left alone until <see cref="Finish"/>.</summary>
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
            builder.Build();
            hasFailed = false;
        }
        catch (Exception e)
        {
            // What fails once may well fail in every frame.
            if (!hasFailed && builder.hasMesh) Log.Exception(e, "Flow field");
            hasFailed = true;
        }
        Volatile.Write(ref pass, (int)Pass.Done);
    }

    /// <summary>Sees to it that no pass is under way.</summary>
    /// <returns>False if the running one takes longer than there is time.</returns>
    public bool Finish(float milliseconds)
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
