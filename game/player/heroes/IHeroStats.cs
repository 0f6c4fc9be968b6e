namespace Varnhold.Skerrywar;

/// <summary>Numbers about what a hero and his squad have done so far.</summary>
public interface IHeroStats
{
    /// <summary>Whether there are any numbers.</summary>
    bool valid { get; }

    int bountiesCollected { get; set; }
    int soldiersLost { get; set; }
    int islandsVisited { get; set; }
    int timesFled { get; set; }
    int islandsWon { get; set; }
    int collectedCoins { get; set; }
    int vikingsKilled { get; set; }

    void KilledViking(int vikingType, int count);

    int GetVikingsKilled();

    int GetVikingsKilled(int vikingType);
}
