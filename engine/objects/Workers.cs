namespace Engine;

/// <summary>
/// Work beside the main thread for what is in the world. The world only ends when this work is done, so that nothing of it reaches into the
/// next one.
/// </summary>
public static class Workers
{
    static readonly List<Task> running = [];

    /// <summary>Runs work beside the main thread. May be called from any thread.</summary>
    public static Task<T> Run<T>(Func<T> work) => Watched(Task.Run(work));

    /// <summary>Runs work beside the main thread. May be called from any thread.</summary>
    public static Task Run(Action work) => Watched(Task.Run(work));

    static T Watched<T>(T task) where T : Task
    {
        lock (running)
        {
            running.RemoveAll(static other => other.IsCompleted);
            running.Add(task);
        }
        return task;
    }

    /// <summary>Waits for all the work. Errors in it are left to those who asked for it.</summary>
    internal static void Finish()
    {
        while (true)
        {
            Task[] left;
            lock (running)
            {
                left = [.. running];
                running.Clear();
            }
            if (left.Length == 0) return;
            Task.WhenAll(left).ContinueWith(static _ => { }, TaskContinuationOptions.ExecuteSynchronously).Wait();
        }
    }
}
