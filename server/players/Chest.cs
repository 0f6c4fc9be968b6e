namespace Varnhold.Skerrywar.Server;

/// <summary>How a player stands with one of the market's chests.</summary>
sealed class Chest : Kept
{
    public int opened;
    public int openedFree;
    public int inARow;          // the number of the last opening since the player came to the chest
    public long nextFree;
    public long lastOpened;
    public bool hasLuck;        // the next one is a better one if it comes soon
}
