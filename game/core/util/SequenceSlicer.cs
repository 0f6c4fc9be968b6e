using System.Diagnostics;

namespace Varnhold.Skerrywar;

/// <summary>Runs long jobs in frame-sized slices: as many steps as fit into a budget, with pauses only between steps.</summary>
public static class SequenceSlicer
{
    /// <summary>Pauses when the time is up and the step allows it, or when the step demands it.</summary>
    /// <param name="budget">Milliseconds a frame.</param>
    public static IEnumerator Slice(float budget, IEnumerator<GenInfo> steps) => Slice(() => budget, steps);

    /// <param name="budget">Gives the milliseconds of the present frame.</param>
    public static IEnumerator Slice(Func<float> budget, IEnumerator<GenInfo> steps)
    {
        using var _ = steps;
        var slice = new Budget(budget());
        while (steps.MoveNext())
        {
            var step = steps.Current;
            if (!step.isForceInterrupt && !(step.isInterruptable && slice.IsSpent)) continue;
            yield return null;
            slice = new(budget());
        }
    }

    /// <summary>Pauses when the time is up or a step says true.</summary>
    public static IEnumerator Slice(float budget, IEnumerator<bool> steps)
    {
        using var _ = steps;
        var slice = new Budget(budget);
        while (steps.MoveNext())
        {
            if (!steps.Current && !slice.IsSpent) continue;
            yield return null;
            slice.Restart();
        }
    }

    /// <summary>Runs several jobs one after another under one budget.</summary>
    public static IEnumerator Slice(float budget, IReadOnlyList<IEnumerator> jobs)
    {
        var slice = new Budget(budget);
        for (var i = 0; i < jobs.Count; i++)
        {
            var steps = jobs[i];
            try
            {
                while (steps.MoveNext())
                {
                    if (!slice.IsSpent) continue;
                    yield return steps.Current;
                    slice.Restart();
                }
            }
            finally { (steps as IDisposable)?.Dispose(); }
        }
    }

    /// <summary>Ends a job quietly when one of its steps fails.</summary>
    public static IEnumerator Guard(IEnumerator steps, Action? onFailure = null)
    {
        try
        {
            while (TryStep(steps, onFailure)) yield return steps.Current;
        }
        finally { (steps as IDisposable)?.Dispose(); }
    }

    static bool TryStep(IEnumerator steps, Action? onFailure)
    {
        try { return steps.MoveNext(); }
        catch (Exception e) { Log.Exception(e); }
        try { onFailure?.Invoke(); }
        catch (Exception e) { Log.Exception(e); }
        return false;
    }

    struct Budget(float milliseconds)
    {
        readonly long ticks = (int)(milliseconds * 10_000);
        long start = Stopwatch.GetTimestamp();

        public readonly bool IsSpent => Stopwatch.GetElapsedTime(start).Ticks >= ticks;

        public void Restart() => start = Stopwatch.GetTimestamp();
    }
}
