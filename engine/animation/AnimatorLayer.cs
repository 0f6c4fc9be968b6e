namespace Engine;

/// <summary>States of which one is playing at any time, the first to begin with.</summary>
/// <param name="weight">How much it covers the layers before it, 0 to 1. Each animator can set its own.</param>
public sealed class AnimatorLayer(float weight = 1) : IEnumerable
{
    /// <summary>In place of the state that a transition leaves: whichever is playing.</summary>
    public const string Any = "*";

    readonly List<AnimatorState> states = [];
    readonly List<Transition> transitions = [];

    internal float Weight => weight;

    internal List<AnimatorState> States => states;

    public void Add(AnimatorState state) => states.Add(state);

    /// <summary>Goes from one state to another as soon as something holds. Of several that do, the one added first counts.</summary>
    /// <param name="fade">Seconds over which the new state takes the place of what was shown.</param>
    public void Add(string from, string to, When when, float fade = 0) =>
        transitions.Add(new(from == Any ? null : Named(from), Named(to), when, fade));

    internal AnimatorState? Find(int id)
    {
        foreach (var state in states)
            if (state.Id == id) return state;
        return null;
    }

    internal Transition? NextFrom(AnimatorState state, Animator animator, bool ended)
    {
        foreach (var transition in transitions)
        {
            if (transition.From is not null && transition.From != state) continue;
            // A state that anything may lead to would start over and over; only a trigger asks for that.
            if (transition.To == state && transition.From is null && !transition.When.IsTrigger) continue;
            if (transition.When.Holds(animator, ended)) return transition;
        }
        return null;
    }

    AnimatorState Named(string name) =>
        states.Find(s => s.Name == name) ?? throw new ArgumentException($"There is no state \"{name}\" among {string.Join(", ", states.Select(s => s.Name))}");

    IEnumerator IEnumerable.GetEnumerator() => states.GetEnumerator();
}

sealed record Transition(AnimatorState? From, AnimatorState To, When When, float Fade);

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
