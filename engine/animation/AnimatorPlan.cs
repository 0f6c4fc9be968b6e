namespace Engine;

/// <summary>What an <see cref="Animator"/> can play and what leads from one to the other. Shared by all objects of a kind.</summary>
/// <remarks>
/// <code>
/// static readonly AnimatorPlan ship = new()
/// {
///     new AnimatorLayer
///     {
///         new AnimatorState("Afloat", rocking),
///         new AnimatorState("Landing", landing),
///         new AnimatorState("Ashore"),
///         { AnimatorLayer.Any, "Landing", When.Triggered("Land") },
///         { "Landing", "Ashore", When.Ended },
///     },
/// };
/// </code>
/// </remarks>
public sealed class AnimatorPlan : IShared, IEnumerable
{
    readonly List<AnimatorLayer> layers = [];
    readonly List<ClipTarget> targets = [];
    readonly HashSet<int> missed = [];

    internal List<AnimatorLayer> Layers => layers;

    /// <summary>The fields that the plan's clips move. Clips name them by their place in this list.</summary>
    internal List<ClipTarget> Targets => targets;

    /// <summary>Later layers cover earlier ones where both move the same.</summary>
    public void Add(AnimatorLayer layer)
    {
        layers.Add(layer);
        foreach (var state in layer.States)
        {
            if (Find(state.Id).State != state) throw new ArgumentException($"There are two states \"{state.Name}\"");
            foreach (var part in state.Parts) part.Settle(targets);
        }
    }

    internal (int Layer, AnimatorState? State) Find(int id)
    {
        for (var i = 0; i < layers.Count; i++)
            if (layers[i].Find(id) is { } state) return (i, state);
        return default;
    }

    /// <summary>Whether an unknown state is asked for the first time, so that the log names it only once.</summary>
    internal bool IsNewlyMissed(int id) => missed.Add(id);

    IEnumerator IEnumerable.GetEnumerator() => layers.GetEnumerator();
}
