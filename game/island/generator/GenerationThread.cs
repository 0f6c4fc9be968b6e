namespace Varnhold.Skerrywar;

/// <summary>Works off steps on a thread of its own. It can be paused and stopped between two steps.</summary>
public sealed class GenerationThread
{
    readonly ManualResetEventSlim resumeSignal = new(true);
    Thread? thread;
    volatile bool stopRequested;

    /// <summary>The exception that ended the thread's last run before its time.</summary>
    public Exception? exception { get; private set; }

    public bool IsFinished => thread is not { IsAlive: true };

    public bool HasFailed => exception is not null;

    /// <param name="name">The name of the work, for messages.</param>
    public void Start(IEnumerator<GenInfo> steps, string name)
    {
        stopRequested = false;
        exception = null;
        thread = new(() => Run(steps, name)) { Name = name, IsBackground = true };
        thread.Start();
    }

    void Run(IEnumerator<GenInfo> steps, string name)
    {
        try
        {
            using var _ = steps;
            while (!stopRequested && steps.MoveNext()) resumeSignal.Wait();
        }
        catch (Exception e)
        {
            exception = e;
            Log.Exception(e);
            Log.Error($"Error occured in thread - '{name}'");
        }
    }

    public void Pause()
    {
        if (!stopRequested) resumeSignal.Reset();
    }

    public void Resume() => resumeSignal.Set();

    /// <summary>Ends the run after its present step, also if it is paused.</summary>
    public void Stop(bool wait)
    {
        stopRequested = true;
        resumeSignal.Set();
        if (wait) thread?.Join();
    }
}
