namespace Varnhold.Skerrywar.Server;

/// <summary>Something that the player has paid for with money.</summary>
sealed class Purchase : Kept
{
    public int count;
    public long expires;
    public long lastGiftDay;    // the day whose gems have been taken
}
