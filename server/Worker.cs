using System.Collections.Concurrent;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Does all that needs the database. Each connection has a thread that does one thing after the other; whoever has asked for something
/// hears of it when it is sure to stay.
/// </summary>
sealed class Worker : IDisposable
{
    /// <summary>Works, and gives what tells the result. That is called with the reason if the work could not be kept.</summary>
    delegate Action<Exception?> Work(Database database);

    readonly BlockingCollection<Work> waiting = [];
    readonly Thread[] threads;

    public Worker(Database[] databases)
    {
        threads = Array.ConvertAll(databases, database => new Thread(() => Run(database)) { Name = "Game server", IsBackground = true });
        foreach (var thread in threads) thread.Start();
    }

    /// <summary>Lets a thread do something, all of it or nothing. The task is cancelled if no more is taken.</summary>
    public Task<T> Do<T>(Func<Database, T> work)
    {
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            waiting.Add(database =>
            {
                try
                {
                    var result = database.Transact(() => work(database));
                    return failure => { if (failure is null) done.SetResult(result); else done.SetException(failure); };
                }
                catch (Exception error) { return _ => done.SetException(error); }
            });
        }
        catch (InvalidOperationException) { done.SetCanceled(); }
        return done.Task;
    }

    void Run(Database database)
    {
        var ends = new List<Action<Exception?>>();
        while (!waiting.IsCompleted)
        {
            if (!waiting.TryTake(out var next, database.GoOnCopying() ? 0 : Timeout.Infinite)) continue;
            do ends.Add(next(database)); while (ends.Count < database.MostTogether && waiting.TryTake(out next));

            Exception? failure = null;
            try { database.Keep(); }
            catch (Exception error) { failure = error; }
            foreach (var end in ends) end(failure);
            ends.Clear();
        }
        database.Dispose();
    }

    /// <summary>Finishes what is waiting and takes nothing more.</summary>
    public void Dispose()
    {
        waiting.CompleteAdding();
        foreach (var thread in threads) thread.Join();
    }
}
