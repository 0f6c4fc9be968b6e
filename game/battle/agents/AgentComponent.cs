namespace Varnhold.Skerrywar;

/// <summary>Something that an agent can do. It stands on the agent's object or below it.</summary>
public abstract class AgentComponent : ChildComponent<Agent>, IAgentSetup
{
    readonly WeakRef<EnglishSquad> squadRef = new();

    public Agent? GetAgent() => GetParent();

    public Squad? GetSquad() => GetAgent()?.squad;

    /// <summary>None for raiders.</summary>
    public EnglishSquad? GetEnglishSquad() => squadRef.Target ?? (squadRef.Target = GetSquad() as EnglishSquad);

    /// <summary>For states to bind to: the component then runs only while the state is active.</summary>
    public void SetEnabled(bool value) => Enabled = value;

    void IAgentSetup.Setup(Agent agent)
    {
        SetParent(agent);
        Setup();
    }

    protected virtual void Setup() { }
}
