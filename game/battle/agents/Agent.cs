namespace Varnhold.Skerrywar;

/// <summary>A soldier or raider.</summary>
public sealed class Agent : Component
{
    [NotCloned] public Squad squad = null!;

    /// <summary>The T on the agent's own object; a new one, ready for use, if there is none yet.</summary>
    public T GetOrAddComponent<T>() where T : AgentComponent, new()
    {
        if (Get<T>() is { } existing) return existing;
        var added = Object.Add<T>();
        ((IAgentSetup)added).Setup(this);
        return added;
    }
}
