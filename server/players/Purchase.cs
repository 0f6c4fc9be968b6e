namespace Varnhold.Skerrywar.Server;

/// <summary>Something that the player has paid for with money.</summary>
sealed class Purchase : Kept
{
    public int count;
    public long expires;
    public SortedDictionary<string, long> ends = [];        // by the store's number, when each payment's own time is over
    public long lastGiftDay;    // the day whose gems have been taken
}
