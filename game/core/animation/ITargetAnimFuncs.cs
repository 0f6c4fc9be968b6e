namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary>
/// How a value of one type gets to its target. An object that remembers a speed serves only one <see cref="TargetAnimator{T}"/>.
/// </summary>
public interface ITargetAnimFuncs<T>
{
    /// <summary>The value some time later.</summary>
    /// <param name="dt">Seconds, at most a thirtieth.</param>
    T UpdateCurrent(T current, T target, float dt);

    /// <summary>Whether the value is nearly there, so that what should happen a moment before the end happens now.</summary>
    bool ShouldTrigger(T current, T target);

    /// <summary>Whether the value is as good as there. Only asked after <see cref="ShouldTrigger"/> has held.</summary>
    bool IsDone(T current, T target);

    /// <summary>Told when a run begins.</summary>
    void OnActivate(T current, T target) { }
}
