namespace Engine;

/// <summary>Something an object is or does. The engine calls the overridden callbacks; the rest costs nothing.</summary>
/// <remarks>
/// The constructor and the authored fields must be enough for a component to be used: templates and pooled copies
/// live on objects that have never been active, and so have had no <see cref="OnCreate"/> yet.
/// </remarks>
public abstract class Component
{
    bool enabled = true;
    internal readonly CallbackTable callbacks;
    internal PhaseSlots slots;
    internal ComponentStage stage;
    internal Component? cloneTarget;
    internal List<Routine>? routines;
    internal List<DelayedCall>? delayedCalls;

    protected Component() => callbacks = CallbackTable.Of(GetType());

    /// <summary>The object this belongs to. Set once, when the component is added.</summary>
    [NotCloned]
    public SceneObject Object { get; internal set; } = null!;

    public Transform Transform => Object.Transform;

    public string Name => Object.Name;

    /// <summary>Own switch. A disabled component gets no frame calls, but its methods and bound events still work.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (IsDestroyed || Object is null) return;
            if (value) TurnOn();
            else TurnOff();
        }
    }

    /// <summary>Enabled, on an active object, and not destroyed.</summary>
    public bool IsRunning => (stage & (ComponentStage.Running | ComponentStage.Destroyed)) == ComponentStage.Running;

    public bool IsDestroyed => (stage & ComponentStage.Destroyed) != 0;

    /// <summary>Called once, at the first activation of the object, even if the component is disabled.</summary>
    protected virtual void OnCreate() { }

    protected virtual void OnEnable() { }

    /// <summary>Called once, right before the component's first physics step, update or late update.</summary>
    protected virtual void OnStart() { }

    protected virtual void OnPhysicsStep() { }

    protected virtual void OnUpdate() { }

    protected virtual void OnLateUpdate() { }

    protected virtual void OnDisable() { }

    /// <summary>Called last of all, also for a component that was never created.</summary>
    protected virtual void OnDestroy() { }

    /// <summary>
    /// The object's rectangle changed its size. Also while it is off; not before <see cref="OnCreate"/>, which finds the right size.
    /// </summary>
    protected virtual void OnRectChanged() { }

    /// <summary>The object or one above it got another parent.</summary>
    protected virtual void OnParentChanged() { }

    /// <summary>The program is about to end.</summary>
    protected virtual void OnQuit() { }

    /// <summary>The engine's own bookkeeping for a component that starts to take part: renderers, colliders, graphics.</summary>
    private protected virtual void OnEntered() { }

    /// <summary>The reverse of <see cref="OnEntered"/>; at once when the component is destroyed, before <see cref="OnDisable"/>.</summary>
    private protected virtual void OnLeft() { }

    /// <summary>The engine's own: the object went off. Told to disabled components too.</summary>
    private protected virtual void OnObjectOff() { }

    /// <summary>The engine's own: a copy's fields were just written past their properties.</summary>
    internal virtual void AfterCopy() { }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>The nearest T on the object itself or above it.</summary>
    public T? GetAbove<T>(bool inactive = true) where T : class => Object.GetAbove<T>(inactive);

    /// <summary>The first T on the object itself or below it, depth first.</summary>
    public T? GetBelow<T>(bool inactive = false) where T : class => Object.GetBelow<T>(inactive);

    public List<T> AllBelow<T>(bool inactive = false) where T : class => Object.AllBelow<T>(inactive);

    /// <summary>
    /// Runs <paramref name="steps"/> a step a frame. The first step runs before this returns. It rests while the object is off.
    /// </summary>
    /// <param name="whileOff">Go on while the object is off too, until the component is destroyed.</param>
    public Routine StartRoutine(IEnumerator steps, bool whileOff = false) => Routines.Start(this, steps, whileOff);

    public void StopRoutines() => Routines.StopAll(this);

    /// <summary>Calls <paramref name="call"/> once, after <paramref name="seconds"/> of game time.</summary>
    public void CallAfter(Action call, float seconds) => DelayedCalls.Add(this, call, seconds, interval: -1);

    /// <summary>Calls <paramref name="call"/> after <paramref name="first"/> seconds and then every <paramref name="interval"/>.</summary>
    public void CallRepeating(Action call, float first, float interval) => DelayedCalls.Add(this, call, first, interval);

    public void CancelCall(Action call) => DelayedCalls.Cancel(this, call);

    public bool IsCallPending(Action call) => DelayedCalls.IsPending(this, call);

    /// <summary>Copies the authored fields into <paramref name="other"/>, by the rules of <see cref="SceneObject.Clone"/>.</summary>
    public void CopyTo(Component other)
    {
        if (other.GetType() != GetType()) throw new ArgumentException($"{other.GetType().Name} is no {GetType().Name}", nameof(other));
        ComponentCopier.Of(GetType()).CopyFields(this, other);
    }

    /// <summary>Removes this component; the object stays.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        if (this is Transform) throw new InvalidOperationException($"{Object.Path}: an object can't be without its transform");
        MarkDestroyed();
        Object.Forget(this);
        Destructions.Add(this);
    }

    public override string ToString() => Object is null ? GetType().Name : $"{Object.Path} ({GetType().Name})";

    /// <summary>Brings a component of an active object to life as far as its switch allows.</summary>
    internal void Wake()
    {
        if ((stage & (ComponentStage.Created | ComponentStage.Destroyed)) == 0)
        {
            stage |= ComponentStage.Created;
            if (callbacks.Has(Callback.Create)) Guard(static c => c.OnCreate());
        }
        if (enabled) TurnOn();
    }

    void TurnOn()
    {
        const ComponentStage blocked = ComponentStage.Running | ComponentStage.Destroyed;
        if (!enabled || !Object.ActiveInScene || (stage & blocked) != 0 || (stage & ComponentStage.Created) == 0) return;
        stage |= ComponentStage.Running;
        OnEntered();
        Phases.Enter(this);
        if (callbacks.Has(Callback.Enable)) Guard(static c => c.OnEnable());
    }

    /// <summary>The object went off.</summary>
    internal void Sleep()
    {
        Routines.StopAll(this, exceptWhileOff: true);
        DelayedCalls.CancelAll(this);
        TurnOff();
        OnObjectOff();
    }

    void TurnOff()
    {
        if ((stage & ComponentStage.Running) == 0 || IsDestroyed) return;
        stage &= ~ComponentStage.Running;
        Phases.Leave(this);
        DelayedCalls.CancelAll(this);
        OnLeft();
        if (callbacks.Has(Callback.Disable)) Guard(static c => c.OnDisable());
    }

    /// <summary>From here on the component reads as missing everywhere; its last callbacks follow at the end of the frame.</summary>
    internal void MarkDestroyed()
    {
        if (IsDestroyed) return;
        stage |= ComponentStage.Destroyed;
        Routines.StopAll(this);
        DelayedCalls.CancelAll(this);
        if ((stage & ComponentStage.Running) == 0) return;
        Phases.Leave(this);
        OnLeft();
    }

    internal void FinishDestruction()
    {
        if ((stage & ComponentStage.Finished) != 0) return;
        stage |= ComponentStage.Finished;
        if ((stage & ComponentStage.Running) != 0)
        {
            stage &= ~ComponentStage.Running;
            if (callbacks.Has(Callback.Disable)) Guard(static c => c.OnDisable());
        }
        if (callbacks.Has(Callback.Destroy)) Guard(static c => c.OnDestroy());
    }

    internal void CallStart() => OnStart();

    internal void CallPhysicsStep() => OnPhysicsStep();

    internal void CallUpdate() => OnUpdate();

    internal void CallLateUpdate() => OnLateUpdate();

    internal void CallRectChanged()
    {
        if (callbacks.Has(Callback.RectChanged) && (stage & ComponentStage.Created) != 0) Guard(static c => c.OnRectChanged());
    }

    internal void CallParentChanged()
    {
        if (callbacks.Has(Callback.ParentChanged)) Guard(static c => c.OnParentChanged());
    }

    internal void CallQuit()
    {
        if (callbacks.Has(Callback.Quit)) Guard(static c => c.OnQuit());
    }

    void Guard(Action<Component> call)
    {
        try { call(this); }
        catch (Exception e) { Log.Exception(e, this); }
    }
}

[Flags]
enum ComponentStage : byte
{
    Created = 1,
    Running = 2,
    Started = 4,
    Destroyed = 8,
    Finished = 16,
}
