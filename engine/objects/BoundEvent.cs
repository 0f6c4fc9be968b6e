using System.Reflection;

namespace Engine;

/// <summary>What a scene wires: a list of things to do to other things, copied along with the object that holds it.</summary>
/// <remarks>
/// <see cref="Bind{TTarget}"/> keeps the target apart from the action, so that a copied object acts on the copied
/// target. Handlers that code adds with <c>+=</c> belong to that code and are not copied.
/// </remarks>
public sealed class BoundEvent : IClonedValue
{
    readonly BoundCalls<Action<object>> bound = new();
    Action? handlers;

    /// <param name="action">Must use nothing but its argument: <c>onPlay.Bind(dust, d => d.Play())</c>.</param>
    public BoundEvent Bind<TTarget>(TTarget target, Action<TTarget> action) where TTarget : class
    {
        bound.Add(target, action, t => action((TTarget)t));
        return this;
    }

    public void Invoke()
    {
        for (var i = 0; i < bound.Count; i++)
            if (bound.Target(i) is { } target) bound[i](target);
        handlers?.Invoke();
    }

    public static BoundEvent operator +(BoundEvent e, Action handler)
    {
        e.handlers += handler;
        return e;
    }

    public static BoundEvent operator -(BoundEvent e, Action handler)
    {
        e.handlers -= handler;
        return e;
    }

    object IClonedValue.CloneValue()
    {
        var copy = new BoundEvent();
        copy.bound.CopyFrom(bound);
        return copy;
    }
}

/// <summary>A <see cref="BoundEvent"/> that passes on a value, such as a slider's.</summary>
public sealed class BoundEvent<T> : IClonedValue
{
    readonly BoundCalls<Action<object, T>> bound = new();
    Action<T>? handlers;

    /// <param name="action">Must use nothing but its arguments.</param>
    public BoundEvent<T> Bind<TTarget>(TTarget target, Action<TTarget, T> action) where TTarget : class
    {
        bound.Add(target, action, (t, value) => action((TTarget)t, value));
        return this;
    }

    public void Invoke(T value)
    {
        for (var i = 0; i < bound.Count; i++)
            if (bound.Target(i) is { } target) bound[i](target, value);
        handlers?.Invoke(value);
    }

    public static BoundEvent<T> operator +(BoundEvent<T> e, Action<T> handler)
    {
        e.handlers += handler;
        return e;
    }

    public static BoundEvent<T> operator -(BoundEvent<T> e, Action<T> handler)
    {
        e.handlers -= handler;
        return e;
    }

    object IClonedValue.CloneValue()
    {
        var copy = new BoundEvent<T>();
        copy.bound.CopyFrom(bound);
        return copy;
    }
}

/// <summary>Targets and what to do with each; a destroyed target is passed over.</summary>
sealed class BoundCalls<TCall> where TCall : Delegate
{
    readonly List<(object Target, TCall Call)> entries = [];

    public int Count => entries.Count;

    public TCall this[int i] => entries[i].Call;

    public object? Target(int i) => entries[i].Target.Alive();

    public void Add(object target, Delegate written, TCall call)
    {
        // A lambda that uses variables around it would go on acting on the original after a copy.
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        if (written.Target?.GetType().GetFields(own).Length > 0)
            throw new ArgumentException("A bound action may use nothing but its arguments; add other handlers with +=");
        entries.Add((target, call));
    }

    public void CopyFrom(BoundCalls<TCall> source)
    {
        foreach (var (target, call) in source.entries) entries.Add((TreeCloner.CopyOf(target), call));
    }
}
