namespace Varnhold.Skerrywar;

/// <summary>Something that an agent can do. It stands on the agent's object or below it.</summary>
public abstract class AgentComponent : ChildComponent<Agent>, IAgentSetup
{
    readonly WeakRef<EnglishSquad> squadRef = new();

    public Agent? GetAgent() => GetParent();

    public Squad? GetSquad() => GetAgent()?.squad;

    /// <summary>The agent's squad if it is the player's; null for raiders.</summary>
    public EnglishSquad? GetEnglishSquad() => squadRef.Target ?? (squadRef.Target = GetSquad() as EnglishSquad);

    /// <summary>Switches the component on and off. A state that this is bound to runs the component only while it is active.</summary>
    public void SetEnabled(bool value) => Enabled = value;

    void IAgentSetup.Setup(Agent agent)
    {
        SetParent(agent);
        Setup();
    }

    protected virtual void Setup() { }
}
