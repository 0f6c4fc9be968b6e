namespace Engine;

/// <summary>States of which one is playing at any time, the first to begin with.</summary>
/// <param name="weight">How much the layer covers those before it, 0 to 1. Each animator can set its own.</param>
public sealed class AnimatorLayer(float weight = 1) : IEnumerable
{
    /// <summary>Stands in a transition for the state that it leaves: it may leave any.</summary>
    public const string Any = "*";

    readonly List<AnimatorState> states = [];
    readonly List<Transition> transitions = [];

    internal float Weight => weight;

    internal List<AnimatorState> States => states;

    public void Add(AnimatorState state) => states.Add(state);

    /// <summary>
    /// Adds a transition from one state to another, taken as soon as its condition holds. If several hold, the first one added is taken.
    /// </summary>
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
            // A transition from any state to the playing one would start it over and over; only a trigger may ask for that.
            if (transition.To == state && transition.From is null && !transition.When.IsTrigger) continue;
            if (transition.When.Holds(animator, ended)) return transition;
        }
        return null;
    }

    AnimatorState Named(string name) =>
        states.Find(s => s.Name == name)
        ?? throw new ArgumentException($"There is no state \"{name}\" among {string.Join(", ", states.Select(s => s.Name))}");

    IEnumerator IEnumerable.GetEnumerator() => states.GetEnumerator();
}

sealed record Transition(AnimatorState? From, AnimatorState To, When When, float Fade);
