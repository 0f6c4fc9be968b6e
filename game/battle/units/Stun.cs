namespace Varnhold.Skerrywar;

/// <summary>Hits that stun.</summary>
public sealed class Stun : AgentComponent
{
    /// <summary>While it is down, no enemy is led to it.</summary>
    [NotCloned] public bool disableTriflowWhenDown;
}
