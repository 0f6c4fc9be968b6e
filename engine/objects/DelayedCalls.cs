/*
 * Keeps each delayed call in two lists: the shared one that Run walks, and the owner's own, which
 * makes finding and cancelling quick. Cancelling takes the entry from the owner's list but only
 * marks it dropped in the shared one. Run skips marked entries and sweeps them out after its walk,
 * so calls may add or cancel others meanwhile.
 */
namespace Engine;

/// <summary>One pending call of a component's method.</summary>
sealed class DelayedCall(Component owner, Action call)
{
    public readonly Component owner = owner;
    public readonly Action call = call;
    public double at;
    public float interval;   // below 0: the call comes only once
    public bool dropped;
}

/// <summary>
/// Calls that components asked for later, in game time. A method of a component has one at most: asking again sets the time anew.
/// </summary>
static class DelayedCalls
{
    static readonly List<DelayedCall> pending = [];

    public static void Add(Component owner, Action call, float seconds, float interval)
    {
        if (owner.IsDestroyed) return;
        var entry = Find(owner, call);
        if (entry is null)
        {
            entry = new DelayedCall(owner, call);
            pending.Add(entry);
            (owner.delayedCalls ??= []).Add(entry);
        }
        entry.at = Time.Now + seconds;
        entry.interval = interval;
    }

    public static bool IsPending(Component owner, Action call) => Find(owner, call) is not null;

    public static void Cancel(Component owner, Action call)
    {
        if (Find(owner, call) is { } entry) Drop(entry);
    }

    public static void CancelAll(Component owner)
    {
        if (owner.delayedCalls is not { Count: > 0 } list) return;
        foreach (var entry in list) entry.dropped = true;
        list.Clear();
    }

    public static void Run()
    {
        // Calls added during the walk land behind this count and wait for the next Run.
        var count = pending.Count;
        for (var i = 0; i < count; i++)
        {
            var entry = pending[i];
            if (entry.dropped || !Time.HasCome(entry.at, Time.Now)) continue;
            // Dropped before the call, so that a method asking for itself again gets a new entry.
            // A repeating call due at 2.0 with interval 0.5 is next due at 2.5 if run at 2.1, but
            // at 4.0 if run at 4.0: missed turns are not made up.
            if (entry.interval < 0) Drop(entry);
            else entry.at = Math.Max(entry.at + entry.interval, Time.Now);
            try { entry.call(); }
            catch (Exception e) { Log.Exception(e, entry.owner); }
        }
        pending.RemoveAll(static e => e.dropped);
    }

    static DelayedCall? Find(Component owner, Action call)
    {
        if (owner.delayedCalls is { } list)
            foreach (var entry in list)
                if (entry.call == call) return entry;
        return null;
    }

    static void Drop(DelayedCall entry)
    {
        entry.dropped = true;
        entry.owner.delayedCalls!.Remove(entry);
    }
}
