namespace Varnhold.Skerrywar;

/// <summary>A hero's battles in numbers.</summary>
public sealed class HeroStats : IHeroStats
{
    /// <summary>Length of lists with an entry for each kind of raiders, whose numbers begin with 1.</summary>
    public static readonly int vikingKinds = Enum.GetValues<VikingType>().Length + 1;

    [DumpIndexNames(typeof(VikingType))]
    readonly int[] vikingTypesKilled = new int[vikingKinds];

    public bool valid => true;
    public int bountiesCollected { get; set; }
    public int soldiersLost { get; set; }
    public int islandsVisited { get; set; }
    public int timesFled { get; set; }
    public int islandsWon { get; set; }
    public int collectedCoins { get; set; }
    public int vikingsKilled { get; set; }

    public void KilledViking(int vikingType, int count)
    {
        vikingsKilled += count;
        vikingTypesKilled[vikingType] += count;
    }

    public int GetVikingsKilled() => vikingsKilled;

    public int GetVikingsKilled(int vikingType) => vikingTypesKilled[vikingType];
}
