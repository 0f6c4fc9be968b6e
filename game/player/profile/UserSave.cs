using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>What the player has done and found on this machine, in all campaigns.</summary>
public sealed class UserSave : IJsonOnDeserialized
{
    public const string defaultFileName = "user";

    [JsonInclude] internal int savedPlayTime;

    public int campaignCount;
    public CampaignStats stats = new();
    public CampaignPrefs campaignPrefs = new(CampaignDifficulty.Normal, skipTutorial: false, allowReplays: false);
    public Dictionary<CampaignDifficulty, int> completionCounts = [];
    public CampaignDifficulty maxDifficulty = CampaignDifficulty.Hard;
    public MetaInventory inventory = new();

    readonly double loadTime = Time.SinceStart;

    /// <summary>Seconds since the record was loaded. The next value adds those of earlier runs.</summary>
    public int timeSinceLoad => (int)(Time.SinceStart - loadTime);

    public int playTime => savedPlayTime + timeSinceLoad;

    /// <summary>Counts a campaign that was won. A hard one opens the hardest.</summary>
    public void CountCompletion(CampaignDifficulty difficulty)
    {
        completionCounts[difficulty] = completionCounts.GetValueOrDefault(difficulty) + 1;
        if (difficulty == CampaignDifficulty.Hard) maxDifficulty = CampaignDifficulty.VeryHard;
    }

    /// <summary>Fills gaps, since a file that a player has changed may lack anything.</summary>
    void IJsonOnDeserialized.OnDeserialized()
    {
        stats ??= new();
        completionCounts ??= [];
        inventory ??= new();
        inventory.upgrades ??= [];
        if (campaignPrefs.difficulty == CampaignDifficulty.None)
            campaignPrefs = campaignPrefs with { difficulty = CampaignDifficulty.Normal };
    }

    /// <summary>A copy of the present state, to be written.</summary>
    internal UserSave Snapshot()
    {
        var copy = (UserSave)MemberwiseClone();
        copy.savedPlayTime = playTime;
        return copy;
    }
}
