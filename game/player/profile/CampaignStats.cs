using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>What has happened in a campaign, or in all of them.</summary>
public sealed class CampaignStats : IJsonOnDeserialized
{
    public int englishKilled, heroesRecruited, heroesDied;
    public int islandsVisited, islandsDefended, islandsLost, islandsFled;
    public int uniqueIslandsVisited, uniqueIslandsDefended, uniqueIslandsLost;
    public int coinsCollected, checkpointsSaved, checkpointsLost, levelRestarts;

    [JsonInclude] internal int vikingsKilled;

    /// <summary>Counts by the number of the kind of raiders. No kind has the number 0.</summary>
    [DumpIndexNames(typeof(VikingType))]
    [JsonInclude] internal int[] vikingTypesKilled = new int[HeroStats.vikingKinds];

    public int TotalKills() => vikingsKilled;

    public int KillsOfType(VikingType type) => vikingTypesKilled[(int)type];

    public void RecordKill(VikingType type)
    {
        vikingsKilled++;
        vikingTypesKilled[(int)type]++;
    }

    void IJsonOnDeserialized.OnDeserialized() => EnsureKillList();

    /// <summary>Makes room for all kinds: an older game may have known fewer.</summary>
    void EnsureKillList()
    {
        vikingTypesKilled ??= [];
        if (vikingTypesKilled.Length < HeroStats.vikingKinds) Array.Resize(ref vikingTypesKilled, HeroStats.vikingKinds);
    }
}
