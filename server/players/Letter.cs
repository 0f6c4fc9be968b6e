namespace Varnhold.Skerrywar.Server;

/// <summary>A letter in the player's mail box.</summary>
sealed class Letter : Kept
{
    public long uuid;
    public long sent;
    public string kind = "";        // names its texts
    public List<Thing> things = [];
    public bool isTaken;
}
