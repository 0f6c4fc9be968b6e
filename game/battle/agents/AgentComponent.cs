namespace Varnhold.Skerrywar;

/// <summary>A part of an agent that knows which one.</summary>
public abstract class AgentComponent : Component
{
    readonly WeakRef<Agent> known = new();

    /// <summary>The nearest one above.</summary>
    public Agent? GetAgent() => known.Target ?? (known.Target = GetAbove<Agent>());
}
