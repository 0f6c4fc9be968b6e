namespace Varnhold.Skerrywar;

/// <summary>Something that an agent can do. It stands on the agent's object or below it.</summary>
public abstract class AgentComponent : Component, IAgentSetup
{
    readonly WeakRef<Agent> agentRef = new();
    readonly WeakRef<EnglishSquad> squadRef = new();

    public Agent? GetAgent() => agentRef.Target ?? (agentRef.Target = GetAbove<Agent>());

    public Squad? GetSquad() => GetAgent()?.squad;

    /// <summary>None for raiders.</summary>
    public EnglishSquad? GetEnglishSquad() => squadRef.Target ?? (squadRef.Target = GetSquad() as EnglishSquad);

    /// <summary>For states to bind to: the component then runs only while the state is active.</summary>
    public void SetEnabled(bool value) => Enabled = value;

    void IAgentSetup.Setup(Agent agent)
    {
        agentRef.Target = agent;
        Setup();
    }

    protected virtual void Setup() { }
}
