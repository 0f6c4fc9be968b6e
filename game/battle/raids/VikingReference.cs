namespace Varnhold.Skerrywar;

/// <summary>A kind of raiders whom a level can call for.</summary>
public sealed class VikingReference : Component
{
    /// <summary>Makes the template of the kind when it is first needed, which takes a while.</summary>
    [NotCloned] public Lazy<VikingAgent> template = null!;

    public VikingType kind = VikingType.Sword;

    /// <summary>How much larger than a man with a sword he is.</summary>
    public float size = 1;

    /// <summary>What one raider of the kind costs in the plan of a raid; 1 for a man with a sword.</summary>
    public int bountyCost = 1;

    /// <summary>Heard while a wave with these raiders sails, and when it comes ashore.</summary>
    public AudioEventReference waveMusic = "Mus/VikingSwordWave", sting = "Mus/VikingSwordSting";

    /// <summary>The raider from whom all others of the kind are copied.</summary>
    public VikingAgent viking => template.Value;
}
