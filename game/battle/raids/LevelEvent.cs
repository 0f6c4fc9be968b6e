namespace Varnhold.Skerrywar;

/// <summary>Lets a template change with the level that its agent is given.</summary>
public sealed class LevelEvent : Component, ILevelComponent
{
    /// <summary>What happens at the levels 0, 1 and 2.</summary>
    public BoundEvent[] events = [new(), new(), new()];

    public void OnSetLevel(Agent agent, int level)
    {
        if (events.HasIndex(level)) events[level].Invoke();
    }
}
