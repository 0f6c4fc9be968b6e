namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>A campaign as lists show it. There is no such list yet, and nothing is written under the names of its files.</summary>
public sealed class CampaignSaveMeta
{
    public int saveSlot { get; private set; }
    public string targetFileName { get; private set; } = "";
    public string metaFileName { get; private set; } = "";
    public string checkpointFileName { get; private set; } = "";

    public int seed;
    public DateTime savedTime;

    /// <summary>Seconds that the campaign was played, and those up to its checkpoint.</summary>
    public int playTime, checkpointPlayTime;

    /// <summary>How far the player has come, 0 to 1, and how far he was at the checkpoint.</summary>
    public float campaignFraction, checkpointFraction;

    public GameOverReason gameOverReason;
    public CampaignPrefs prefs;
    public bool hasCheckpoint;
    public int checkpointReloads;

    /// <summary>Number of the campaign; the player's first one is 1.</summary>
    public int campaignNumber;

    public CampaignSaveMeta(CampaignSave campaign) => UpdateFrom(campaign, atCheckpoint: false);

    public bool gameOver => gameOverReason != GameOverReason.None;

    /// <summary>Whether the campaign is lost, but can go on from its checkpoint.</summary>
    public bool loadToCheckpoint => gameOver && hasCheckpoint;

    public void UpdateFrom(CampaignSave campaign, bool atCheckpoint)
    {
        (seed, playTime, savedTime, prefs) = (campaign.seed, campaign.playTime, DateTime.UtcNow, campaign.prefs);
        (gameOverReason, hasCheckpoint, campaignFraction) = (campaign.gameOverReason, campaign.hasCheckpoint, campaign.Progress);
        if (atCheckpoint) (checkpointFraction, checkpointPlayTime) = (campaignFraction, playTime);
    }

    public void AssignSlot(int slot)
    {
        (saveSlot, targetFileName) = (slot, CampaignFileName(slot));
        (metaFileName, checkpointFileName) = (targetFileName + ".meta", targetFileName + ".checkpoint");
    }

    public static string CampaignFileName(int slot) => $"campaign - {slot}";
}
