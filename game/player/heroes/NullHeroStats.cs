namespace Varnhold.Skerrywar;

/// <summary>
/// The numbers of a hero who keeps none, such as the copy of him that fights one battle: after it they go into the record of the hero
/// himself.
/// </summary>
public sealed class NullHeroStats : IHeroStats
{
    const int none = -1;

    public static readonly NullHeroStats instance = new();

    NullHeroStats() { }

    public bool valid => false;
    public int bountiesCollected { get => none; set { } }
    public int soldiersLost { get => none; set { } }
    public int islandsVisited { get => none; set { } }
    public int timesFled { get => none; set { } }
    public int islandsWon { get => none; set { } }
    public int collectedCoins { get => none; set { } }
    public int vikingsKilled { get => none; set { } }

    public void KilledViking(int vikingType, int count) { }

    public int GetVikingsKilled() => 0;

    public int GetVikingsKilled(int vikingType) => 0;
}
