/*
 * Start lists a routine and runs its first step at once; RunFrame and RunEndOfFrame later advance
 * those whose wait is over. A stopped routine stays listed until RunFrame sweeps it out after its
 * loop.
 */
namespace Engine;

/// <summary>All running routines, in the order they were started.</summary>
static class Routines
{
    static readonly List<Routine> running = [];

    public static Routine Start(Component owner, IEnumerator steps, bool whileOff)
    {
        if (owner.IsDestroyed) throw new InvalidOperationException($"{owner} is destroyed and can't start a routine");
        if (!whileOff && !owner.Object.ActiveInScene) throw new InvalidOperationException($"{owner} is off and can't start a routine");
        var routine = new Routine(owner, steps, whileOff);
        running.Add(routine);
        (owner.routines ??= []).Add(routine);
        routine.Advance();
        return routine;
    }

    public static void StopAll(Component owner, bool exceptWhileOff = false)
    {
        if (owner.routines is not { } list) return;
        // Stopping disposes steps, whose finally blocks may stop others and shrink the list: if
        // index 2 of 3 empties it, index 1 is skipped.
        for (var i = list.Count - 1; i >= 0; i--)
            if (i < list.Count && !(exceptWhileOff && list[i].WhileOff)) list[i].Stop();
    }

    public static void RunFrame()
    {
        // Routines started during the pass land beyond this count, having already taken their
        // first step.
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i].AdvanceInFrame();
        running.RemoveAll(static r => r.Done);
    }

    public static void RunEndOfFrame()
    {
        var count = running.Count;
        for (var i = 0; i < count; i++) running[i].AdvanceAtEndOfFrame();
    }
}
