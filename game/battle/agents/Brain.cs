namespace Varnhold.Skerrywar;

/// <summary>Decides what an agent does.</summary>
public abstract class Brain : AgentComponent, IFlowEntity
{
    public virtual void Threaten(Agent agent) { }
}
