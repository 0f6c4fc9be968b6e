namespace Varnhold.Skerrywar;

/// <summary>
/// Moves one value towards a target, frame by frame, while its own state is active. The value stays with its owner.
/// </summary>
/// <remarks>
/// Time is real time, so that the interface lives on while the game is slowed or paused. When the state is put out from
/// outside, the value jumps to its target. For a change at once, call <see cref="Complete"/> after setting the target.
/// </remarks>
public sealed class TargetAnimator<T>
{
    /// <summary>The longest step for <see cref="ITargetAnimFuncs{T}.UpdateCurrent"/>; springs would burst with longer ones.</summary>
    const float SubStep = 1f / 30;

    /// <summary>A longer frame slows the motion down instead of making it jump.</summary>
    const float LongestFrame = 0.05f;

    readonly Func<T> getter;
    Action<T>? setter;
    Action? onTrigger, onDone, onStart;
    ITargetAnimFuncs<T> funcs;
    T target = default!;
    double startTime;
    bool hasTriggered;

    public TargetAnimator(string name, Func<T> getter, Action<T>? setter, AgentState parent, ITargetAnimFuncs<T> funcs)
    {
        this.getter = getter;
        this.setter = setter;
        this.funcs = funcs;
        State = new AgentState(name, parent);
        State.onExit += () => ApplyValue(target);
        State.onEnter += () => this.funcs.OnActivate(Current, target);
        State.AddUpdate(Step);
        State.debugInfo.Add(() => $"Current {Current}, Target {target}, HasTriggered {hasTriggered}");
    }

    public TargetAnimator(Func<T> getter, Action<T>? setter, AgentState parent, ITargetAnimFuncs<T> funcs)
        : this("TargetAnimator", getter, setter, parent, funcs) { }

    /// <summary>Active while the value is on its way.</summary>
    public AgentState State { get; }

    public T Current => getter();

    /// <summary>The value's target. Setting it starts or redirects the motion and drops the callbacks of the last one.</summary>
    public T Target
    {
        get => target;
        set => SetTarget(value);
    }

    /// <summary>
    /// Starts towards a target, or turns a running motion there without losing its speed. Below an inactive state the motion waits for
    /// <see cref="Play"/>.
    /// </summary>
    /// <param name="onTrigger">Once, when the value is nearly there.</param>
    /// <param name="onDone">Once, when it has arrived; not if another target was set before.</param>
    /// <param name="funcs">How to get there from now on.</param>
    /// <param name="delay">Seconds before it starts.</param>
    /// <param name="onStart">Once, after the delay.</param>
    public void SetTarget(T target, Action? onTrigger = null, Action? onDone = null, ITargetAnimFuncs<T>? funcs = null,
        float delay = 0, Action? onStart = null)
    {
        (this.onTrigger, this.onDone, this.onStart) = (onTrigger, onDone, onStart);
        this.target = target;
        startTime = Time.RealNow + delay;
        if (funcs is not null) this.funcs = funcs;
        hasTriggered = false;
        if (State.parent!.isActive) Play();
    }

    /// <summary>Sets the target unless the value is there already. False if it is.</summary>
    public bool SetTargetIfChanged(T target, Action? onTrigger = null, Action? onDone = null, ITargetAnimFuncs<T>? funcs = null,
        float delay = 0, Action? onStart = null)
    {
        if (EqualityComparer<T>.Default.Equals(target, Current)) return false;
        SetTarget(target, onTrigger, onDone, funcs, delay, onStart);
        return true;
    }

    /// <summary>Turns a running motion to the value; without one, the value is there at once.</summary>
    public void SetTargetOrJump(T value)
    {
        if (State.isActive) Target = value;
        else ApplyValue(target = value);
    }

    /// <summary>Sets value and target at once.</summary>
    public void Jump(T value)
    {
        ApplyValue(value);
        Target = value;
    }

    /// <summary>Puts the value somewhere and lets it come back to its target.</summary>
    public void ApplyAndPlay(T value)
    {
        ApplyValue(value);
        Play();
    }

    /// <summary>Goes on towards the last target.</summary>
    public void Play() => State.Activate();

    public void SetFuncs(ITargetAnimFuncs<T> value) => funcs = value;

    /// <summary>Tells the value to all who listen, and nothing else.</summary>
    public void ApplyValue(T value) => setter?.Invoke(value);

    public void Refresh() => ApplyValue(Current);

    /// <summary>Adds somebody who is told the value now, and whenever it moves.</summary>
    public void AddSetter(Action<T> receiver)
    {
        receiver(Current);
        setter += receiver;
    }

    /// <summary>Brings the value to its target at once, with the callbacks that are still due.</summary>
    public void Complete()
    {
        ApplyValue(target);
        Trigger();
        if (State.isActive) Finish();
    }

    void Step()
    {
        if (Time.RealNow < startTime) return;
        if (onStart is { } start)
        {
            onStart = null;
            start();
        }
        var value = Current;
        var slice = Math.Min(Time.RealDelta, LongestFrame);
        for (var t = 0f; t < slice; t += SubStep) value = funcs.UpdateCurrent(value, target, Math.Min(slice - t, SubStep));

        if (!hasTriggered && funcs.ShouldTrigger(value, target))
        {
            Trigger();
            if (!State.isActive) return;   // the callback has completed the motion
        }
        if (hasTriggered && funcs.IsDone(value, target))
        {
            ApplyValue(target);
            Finish();
        }
        else ApplyValue(value);
    }

    void Trigger()
    {
        if (hasTriggered) return;
        hasTriggered = true;
        onTrigger?.Invoke();
    }

    void Finish()
    {
        onDone?.Invoke();
        if (hasTriggered) State.Deactivate();   // if the callback has set a new target, the motion goes on
    }
}
