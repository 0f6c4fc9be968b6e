using System.Collections.Concurrent;

namespace Varnhold.Skerrywar.Server;

/// <summary>A thread that does one thing after the other. All players' commands go through it, so they need no locks.</summary>
sealed class Worker : IDisposable
{
    readonly BlockingCollection<Action> waiting = [];
    readonly Thread thread;

    public Worker()
    {
        thread = new Thread(Run) { Name = "Game server", IsBackground = true };
        thread.Start();
    }

    /// <summary>Lets the worker do something. The task is cancelled if the worker takes nothing more.</summary>
    public Task<T> Do<T>(Func<T> work)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            waiting.Add(() =>
            {
                try { done.SetResult(work()); }
                catch (Exception error) { done.SetException(error); }
            });
        }
        catch (InvalidOperationException) { done.SetCanceled(); }
        return done.Task;
    }

    void Run()
    {
        foreach (var work in waiting.GetConsumingEnumerable()) work();
    }

    /// <summary>Finishes what is waiting and takes nothing more.</summary>
    public void Dispose()
    {
        waiting.CompleteAdding();
        thread.Join();
    }
}
