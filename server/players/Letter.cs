namespace Varnhold.Skerrywar.Server;

/// <summary>A letter in the player's mail box.</summary>
sealed class Letter : Kept
{
    public long uuid;
    public long sent;
    public string kind = "";        // its words are in letters.json
    public List<Thing> things = [];
    public bool isTaken;
}
