namespace Varnhold.Skerrywar;

/// <summary>
/// Owns a tree of <see cref="AgentState"/>s and runs the updates of the active ones. The tree is walked only after a change.
/// </summary>
/// <param name="capacity">How many states of this kind of owner usually have an update.</param>
public sealed class AgentStateRoot(int capacity)
{
    static readonly Stack<AgentState> walk = new(32);   // shared, since all trees live on the main thread

    readonly List<AgentState> activeStates = new(capacity);
    AgentState? root;
    bool dirty = true;

    public AgentState rootState => root ??= new AgentState(this);

    /// <summary>Notes that a state was switched, or got its first update.</summary>
    public void MarkDirty() => dirty = true;

    /// <summary>
    /// Runs each active state's update once, parents first. When one changes the tree, the pass goes on with what now
    /// comes after it: nothing runs twice, and what was switched off does not run any more.
    /// </summary>
    public void UpdateStates()
    {
        if (dirty) CollectActive(null);
        for (var i = 0; i < activeStates.Count; i++)
        {
            var state = activeStates[i];
            state.InvokeUpdate();
            if (dirty && CollectActive(state) is { } next) i = next - 1;
        }
    }

    /// <summary>
    /// Lists the active states with an update; gives the place after <paramref name="current"/>, if that is still reached.
    /// </summary>
    int? CollectActive(AgentState? current)
    {
        int? next = null;
        activeStates.Clear();
        walk.Push(rootState);
        while (walk.TryPop(out var state))
        {
            if (state.isActive)
            {
                if (state.hasUpdate) activeStates.Add(state);
                for (var i = state.Children.Count - 1; i >= 0; i--) walk.Push(state.Children[i]);
            }
            if (state == current) next = activeStates.Count;
        }
        dirty = false;
        return next;
    }

    /// <summary>Takes the tree apart; the next <see cref="rootState"/> starts a new one.</summary>
    public void Clear()
    {
        root?.Destroy();
        root = null;
        activeStates.Clear();
    }
}
