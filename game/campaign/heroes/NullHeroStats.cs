namespace Varnhold.Skerrywar;

/// <summary>Of a hero about whom nothing is known. It forgets what it is told.</summary>
public sealed class NullHeroStats : IHeroStats
{
    public static readonly NullHeroStats instance = new();

    const int unknown = -1;

    public bool valid => false;
    public int bountiesCollected { get => unknown; set { } }
    public int soldiersLost { get => unknown; set { } }
    public int islandsVisited { get => unknown; set { } }
    public int timesFled { get => unknown; set { } }
    public int islandsWon { get => unknown; set { } }
    public int collectedCoins { get => unknown; set { } }
    public int vikingsKilled { get => unknown; set { } }

    public void KilledViking(int vikingType, int count) { }

    public int GetVikingsKilled() => 0;

    public int GetVikingsKilled(int vikingType) => 0;
}
