namespace Varnhold.Skerrywar.Server;

/// <summary>What is counted anew each day.</summary>
sealed class Today : Kept
{
    public long day;            // since 1970
    public int breadBought;
    public int battlesSkipped;
    public int filmGifts;
    public int coinsOfLostBattles;
    public int orders;          // payments that have been begun
    public SortedDictionary<int, int> goods = [];
    public SortedDictionary<int, int> films = [];
}
