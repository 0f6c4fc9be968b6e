namespace Varnhold.Skerrywar;

/// <summary>How voyages of each difficulty are generated.</summary>
static class VoyageSettings
{
    /// <summary>The strength that raiders have at the end of a voyage.</summary>
    static readonly Dictionary<CampaignDifficulty, int> strongestRaiders = new()
    {
        [CampaignDifficulty.Easy] = 25, [CampaignDifficulty.Normal] = 40, [CampaignDifficulty.Hard] = 60, [CampaignDifficulty.VeryHard] = 80,
    };

    public static CampaignDifficultySettings Of(CampaignDifficulty difficulty) => new()
    {
        Name = $"{difficulty} voyage", gameMode = difficulty,
        waves = new(4, 5, 6, 8), bounty = new(5, 7, 20, 26), waveSpacing = new(30, 36, 30, 36), enemyTypes = new(1, 2, 3, 5),
        raiderStrength = new(1, 1, strongestRaiders[difficulty], strongestRaiders[difficulty]),
    };

    /// <summary>Small islands lie near the start, large ones near the end.</summary>
    public static IslandSizeField Sizes { get; } = new()
    {
        ranges =
        [
            (0, 0.1f), (0, 0.2f), (0.1f, 0.3f), (0.2f, 0.4f), (0, 0), (0, 0),
            (0, 0.25f), (0, 0.4f), (0.05f, 0.6f), (0.2f, 0.75f), (0.4f, 0.9f), (0.6f, 1),
            (0, 0), (0.1f, 0.6f), (0.2f, 0.8f), (0.3f, 1), (0.5f, 1), (0.7f, 1),
            (0, 0), (0.3f, 0.6f), (0.4f, 0.8f), (0.5f, 1), (0.6f, 1), (0.8f, 1),
        ],
    };
}
