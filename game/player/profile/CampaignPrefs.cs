namespace Varnhold.Skerrywar;

/// <summary>How a campaign is played.</summary>
[DumpAsText]
public readonly record struct CampaignPrefs(CampaignDifficulty difficulty, bool skipTutorial, bool allowReplays)
{
    public override string ToString() => $"{difficulty}, Skip Tutorial = {skipTutorial}, Allow Replays = {allowReplays}";
}
