namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary>How a value of one type gets to its target. One that remembers a speed serves one <see cref="TargetAnimator{T}"/> only.</summary>
public interface ITargetAnimFuncs<T>
{
    /// <summary>The value some time later.</summary>
    /// <param name="dt">Seconds, at most a thirtieth.</param>
    T UpdateCurrent(T current, T target, float dt);

    /// <summary>Nearly there: time for what should happen a moment before the end.</summary>
    bool ShouldTrigger(T current, T target);

    /// <summary>As good as there. Asked once <see cref="ShouldTrigger"/> has held.</summary>
    bool IsDone(T current, T target);

    /// <summary>A run begins.</summary>
    void OnActivate(T current, T target) { }
}
