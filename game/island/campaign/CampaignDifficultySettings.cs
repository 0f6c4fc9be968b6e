namespace Varnhold.Skerrywar;

/// <summary>What makes a campaign harder or easier.</summary>
public sealed class CampaignDifficultySettings : DataAsset
{
    public CampaignDifficulty gameMode = CampaignDifficulty.NormalMode;

    // How a campaign is generated

    public int levelCount = 60;

    /// <summary>Coins of all levels together.</summary>
    public int totalGold = 400;

    /// <summary>How often the raiders have to advance to take the last level.</summary>
    public int frontierTarget = 40;

    public int checkpointCount = 2;

    /// <summary>From where to where on the way checkpoints lie.</summary>
    public (float from, float to) checkpointRange = (0.4f, 0.6f);

    // What makes a level harder than others

    public float itemDifficultyModifier = 0.3f, heroDifficultyModifier = 0.2f, eldoradoDifficultyModifier = 2,
        checkpointDifficultyModifier = 1, offshootDifficultyModifier = 2;

    /// <summary>The raids on the way: how many waves come, what the raiders of one cost together, of how many kinds they are.</summary>
    public CampaignCurve waves = new(3, 5, 7, 10), bounty = new(20, 22, 120, 160), enemyTypes = new(1, 2, 3, 5);

    /// <summary>Seconds between two waves.</summary>
    public CampaignCurve waveSpacing = new(20, 22, 20, 22);

    /// <summary>The strength of the raiders, which is a row of the table of their levels.</summary>
    public CampaignCurve raiderStrength = new(1, 1, 1, 1);

    // How its battles go

    /// <summary>Factor on the speed of the raiders' ships.</summary>
    public float shipSpeedMultiplier = 1;

    /// <summary>Factor on the time that squads spend in a house.</summary>
    public float replenishTimeMultiplier = 1;

    // How long a house burns: this slowly on voyages and while the player learns, faster on the later islands of the chapters

    /// <summary>How much of a house one torch sets on fire.</summary>
    public float torchDamage = 0.3f;

    /// <summary>How many torches a second fly at one house, by the number of arsonists there.</summary>
    public Curve timerPerArsonist = Curve.Linear((1, 0.25f), (8, 0.6f));

    /// <summary>A newcomer's houses burn slowly, and those of the last chapter a bit faster, where good players have strong squads.</summary>
    /// <param name="level">The number of an island of the chapters.</param>
    public static CampaignDifficultySettings OfLevel(int level)
    {
        const int firstChapter = 10, lastChapter = 71;
        var settings = new CampaignDifficultySettings();
        if (level > firstChapter) settings.timerPerArsonist = Curve.Linear((1, 0.35f), (8, 0.55f));
        if (level >= lastChapter) settings.torchDamage = 0.35f;
        return settings;
    }
}
