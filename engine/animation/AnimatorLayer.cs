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
