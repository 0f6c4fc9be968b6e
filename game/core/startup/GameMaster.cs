using System.Collections.Concurrent;

namespace Varnhold.Skerrywar;

/// <summary>Runs actions on the main thread that other threads have for it.</summary>
public sealed class GameMaster : Singleton<GameMaster>
{
    static readonly ConcurrentQueue<Action> queue = new();

    /// <summary>Whether the program is ending, so that there is no use in starting anything.</summary>
    public static bool IsQuitting => HasInstance && Instance.isQuitting;

    bool isQuitting;

    /// <summary>Posts an action from any thread. It runs in the next frame, after all that were posted before it.</summary>
    public static void PostToMainThread(Action? action)
    {
        if (action is not null) queue.Enqueue(action);
    }

    protected override void OnUpdate()
    {
        for (var index = 0; queue.TryDequeue(out var action); index++)
        {
            try { action(); }
            catch (Exception e)
            {
                LoggerHelper.Error($"Execute Main Thread Sync Call {action} index = {index} with Exception. Exception:{e}");
            }
        }
    }

    protected override void OnQuit() => isQuitting = true;
}
