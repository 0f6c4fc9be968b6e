namespace Engine;

/// <summary>What a transition waits for.</summary>
public readonly struct When
{
    enum Kind : byte { Ended, On, Off, Above, Below, Triggered }

    readonly Kind kind;
    readonly int parameter;
    readonly float limit;

    When(Kind kind, string parameter, float limit = 0) => (this.kind, this.parameter, this.limit) = (kind, Animator.Id(parameter), limit);

    /// <summary>The clip was played to its end, or once through if it loops.</summary>
    public static When Ended => default;

    public static When On(string parameter) => new(Kind.On, parameter);

    public static When Off(string parameter) => new(Kind.Off, parameter);

    public static When Above(string parameter, float limit) => new(Kind.Above, parameter, limit);

    public static When Below(string parameter, float limit) => new(Kind.Below, parameter, limit);

    /// <summary>Somebody called <see cref="Animator.Trigger(int)"/>. The first transition to see it uses it up.</summary>
    public static When Triggered(string parameter) => new(Kind.Triggered, parameter);

    internal bool IsTrigger => kind == Kind.Triggered;

    internal bool Holds(Animator animator, bool ended) => kind switch
    {
        Kind.Ended => ended,
        Kind.On => animator.Parameter(parameter) != 0,
        Kind.Off => animator.Parameter(parameter) == 0,
        Kind.Above => animator.Parameter(parameter) > limit,
        Kind.Below => animator.Parameter(parameter) < limit,
        _ => animator.TakeTrigger(parameter),
    };
}
