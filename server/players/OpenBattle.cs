namespace Varnhold.Skerrywar.Server;

/// <summary>A battle that has begun and is not over.</summary>
sealed class OpenBattle : Kept
{
    public long instance;
    public long started;
    public long lastReport;     // when the game last told how it stands
    public int island;
    public long[] heroes = [];
    public int breadPaid;

    /// <summary>What the squads have gone through, by the last report. It counts if the battle is never ended.</summary>
    public SortedDictionary<long, Strain> strains = [];
}

/// <summary>What a hero has gone through in a battle, which tires him.</summary>
sealed class Strain : Kept
{
    public int deaths;
    public int attacks;
    public bool isLost;
}
