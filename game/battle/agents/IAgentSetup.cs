namespace Varnhold.Skerrywar;

/// <summary>Gets ready for its agent, once, when that is set up.</summary>
public interface IAgentSetup
{
    void Setup(Agent agent);
}
