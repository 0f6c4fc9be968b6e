namespace Varnhold.Skerrywar;

/// <summary>How voyages of each difficulty are generated.</summary>
static class VoyageSettings
{
    /// <summary>
    /// The strength of raiders at the end of a voyage, and what those of a wave are worth at its beginning and there, at least and at most.
    /// On hard voyages the better raiders come early. For the same worth they are fewer, and easier to beat than a crowd, so waves have to
    /// grow as well.
    /// </summary>
    static (int strength, CampaignCurve bounty) Raids(CampaignDifficulty difficulty) => difficulty switch
    {
        CampaignDifficulty.Easy => (25, new(4, 5, 8, 11)),
        CampaignDifficulty.Normal => (40, new(4, 5, 9, 13)),
        CampaignDifficulty.Hard => (60, new(4, 6, 10, 15)),
        _ => (80, new(5, 7, 12, 18)),
    };

    /// <summary>
    /// How often the raiders come nearer until they take the last island: once for each step on the shortest way there, which has more than
    /// these. Who sails on has about twice the nights that he needs.
    /// </summary>
    const int frontierTarget = 24;

    public static CampaignDifficultySettings Of(CampaignDifficulty difficulty)
    {
        var (strength, bounty) = Raids(difficulty);
        return new()
        {
            Name = $"{difficulty} voyage", gameMode = difficulty,
            waves = new(5, 6, 8, 10), waveSpacing = new(18, 22, 20, 24),
            bounty = bounty, enemyTypes = new(1, 2, 3, 5),
            raiderStrength = new(1, 1, strength, strength),
            frontierTarget = frontierTarget,
        };
    }

    /// <summary>Small islands lie near the start, large ones near the end.</summary>
    public static IslandSizeField islandSize { get; } = new()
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
