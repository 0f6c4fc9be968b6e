namespace Varnhold.Skerrywar;

/// <summary>Makes an agent a raider of a certain kind.</summary>
public sealed class VikingAgent : AgentComponent
{
    public VikingType kind = VikingType.Sword;
}
