namespace Engine;

/// <summary>Steps of work spread over frames, owned by a component.</summary>
/// <remarks>
/// A step may yield null (next frame), a <see cref="Wait"/>, an <see cref="IWait"/> such as a scene load or another
/// routine, or an enumerator, which then runs to its end first. Any other value waits one frame.
/// </remarks>
public sealed class Routine : IWait
{
    readonly Component owner;
    readonly Stack<IEnumerator> steps = new(2);
    IWait? waitingFor;
    double until;
    Wait.Kind? clock;
    int advancedInFrame = -1;
    bool stepping;

    internal Routine(Component owner, IEnumerator first, bool whileOff)
    {
        this.owner = owner;
        WhileOff = whileOff;
        steps.Push(first);
    }

    public bool Done { get; private set; }

    internal bool WhileOff { get; }

    /// <summary>Ends the routine and disposes its steps, the inner ones first.</summary>
    public void Stop()
    {
        if (Done) return;
        Done = true;
        owner.routines?.Remove(this);
        // A routine that ends itself is in the middle of a step, which has to return first.
        if (!stepping) DisposeSteps();
    }

    internal void AdvanceInFrame()
    {
        if (Done || advancedInFrame == Time.Frame || clock == Wait.Kind.EndOfFrame) return;
        if (clock == Wait.Kind.Seconds && !Time.HasCome(until, Time.Now)) return;
        if (clock == Wait.Kind.RealSeconds && !Time.HasCome(until, Time.RealNow)) return;
        if (waitingFor is { Done: false }) return;
        Advance();
    }

    internal void AdvanceAtEndOfFrame()
    {
        if (!Done && clock == Wait.Kind.EndOfFrame) Advance();
    }

    internal void Advance()
    {
        advancedInFrame = Time.Frame;
        clock = null;
        waitingFor = null;
        while (!Done)
        {
            var inner = steps.Peek();
            var more = false;
            stepping = true;
            try { more = inner.MoveNext(); }
            catch (Exception e)
            {
                Log.Exception(e, owner);
                Stop();
            }
            stepping = false;
            if (Done) break;
            if (!more)
            {
                steps.Pop();
                (inner as IDisposable)?.Dispose();
                if (steps.Count > 0) continue;
                Stop();
                return;
            }
            switch (inner.Current)
            {
                case IWait wait:
                    waitingFor = wait;
                    return;
                case Wait wait:
                    clock = wait.kind;
                    until = wait.seconds + (wait.kind == Wait.Kind.Seconds ? Time.Now : Time.RealNow);
                    return;
                case IEnumerator nested:
                    steps.Push(nested);
                    continue;
                default:
                    return;
            }
        }
        DisposeSteps();
    }

    void DisposeSteps()
    {
        while (steps.TryPop(out var step))
        {
            try { (step as IDisposable)?.Dispose(); }
            catch (Exception e) { Log.Exception(e, owner); }
        }
    }
}
