namespace Varnhold.Skerrywar;

/// <summary>A kind of raiders whom a level can call for.</summary>
public sealed class VikingReference : Component
{
    /// <summary>Draws him up when he is first needed, which takes its time.</summary>
    [NotCloned] public Lazy<VikingAgent> template = null!;

    public VikingType kind = VikingType.Sword;

    /// <summary>What one of them counts in the plan of a raid; 1 for a man with a sword.</summary>
    public int bountyCost = 1;

    /// <summary>Heard while they sail, and when they come ashore.</summary>
    public AudioEventReference waveMusic = "Mus/VikingSwordWave", sting = "Mus/VikingSwordSting";

    /// <summary>Of whom all others are copies.</summary>
    public VikingAgent viking => template.Value;
}
