namespace Varnhold.Skerrywar;

/// <summary>A kind of player squad.</summary>
public sealed class SquadTemplate : DataAsset
{
    /// <summary>The agent who leads the squad and carries its flag.</summary>
    public Agent heroAgent = null!;

    public int level;

    public AudioEventReference moveSound = "Sfx/English/Archer/Move", swapSound = "Sfx/English/Archer/Swap";
}
