namespace Varnhold.Skerrywar;

/// <summary>Knows everything that the player waits for at the moment. While there is anything, some sign of it is shown.</summary>
public sealed class LoadingManager : Singleton<LoadingManager>
{
    readonly List<LoadingRequest> requests = [];
    int lastRequestId;

    /// <summary>
    /// Told what the player is to see from now on: a change of scenes before all else, then what he has waited for longest. Null when
    /// nothing keeps him waiting any more.
    /// </summary>
    public event Action<LoadingRequest?>? Refreshed;

    /// <summary>A step has failed, and those after it were left out. The wait is over all the same.</summary>
    public event Action<LoadingReason>? Failed;

    /// <summary>What the game does during a change of scenes, by the key of its text.</summary>
    public string caption { get; private set; } = "";

    /// <summary>All requests, the oldest first.</summary>
    public IReadOnlyList<LoadingRequest> Requests => requests;

    public bool IsChangingScene => requests.Exists(static r => r.reason == LoadingReason.CHANGE_SCENE);

    /// <summary>Tells a player who waits for a change of scenes what is done now.</summary>
    public static void Describe(string caption)
    {
        if (!HasInstance) return;
        Instance.caption = caption;
        Instance.Refresh();
    }

    /// <returns>The number by which to remove the request: 1 or more.</returns>
    public int PushRequest(LoadingReason reason, params object[] args)
    {
        requests.Add(new(++lastRequestId, reason, args));
        Refresh();
        return lastRequestId;
    }

    public void RemoveRequest(int id)
    {
        requests.RemoveAll(r => r.id == id);
        Refresh();
    }

    /// <summary>Removes all requests with a reason; for a window that opens only those with the same first argument.</summary>
    public void RemoveRequests(LoadingReason reason, params object[] args)
    {
        requests.RemoveAll(r => r.reason == reason
            && (reason != LoadingReason.OPEN_WND || r.args.Length > 0 && args.Length > 0 && ReferenceEquals(r.args[0], args[0])));
        Refresh();
    }

    /// <summary>Tells once more what the player waits for. To be called when what he sees depends on something else now.</summary>
    public void Refresh() =>
        Refreshed?.Invoke(requests.Find(static r => r.reason == LoadingReason.CHANGE_SCENE) ?? requests.Find(static r => !r.isQuiet));

    /// <summary>Runs routines one after another while the player waits, and then <paramref name="onDone"/>.</summary>
    public Routine RunSteps(LoadingReason reason, IEnumerable<IEnumerator?> steps, Action? onDone = null, params object[] args) =>
        StartRoutine(Run(reason, steps, onDone, args));

    IEnumerator Run(LoadingReason reason, IEnumerable<IEnumerator?> steps, Action? onDone, object[] args)
    {
        var id = PushRequest(reason, args);
        var isWhole = false;
        try
        {
            foreach (var step in steps)
            {
                if (step is null) continue;
                yield return step;
                yield return null;
            }
            isWhole = true;
        }
        finally
        {
            if (!IsDestroyed)    // a step may have failed, but the player must not wait for ever
            {
                RemoveRequest(id);
                if (!isWhole) Failed?.Invoke(reason);
            }
        }
        onDone?.Invoke();
    }
}
