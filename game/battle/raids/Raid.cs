namespace Varnhold.Skerrywar;

/// <summary>The raiders' attack on an island.</summary>
public sealed class Raid : IslandComponent
{
    /// <summary>Nobody is still to come.</summary>
    [NotCloned] public bool LastWaveLanded;
}
