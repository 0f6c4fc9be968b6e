namespace Varnhold.Skerrywar.Chapter;

/// <summary>Lets the rules below it choose what the levels of a new campaign consist of.</summary>
public sealed class CampaignArcConsistency : CampaignComponent, ICampaignCreator
{
    public IEnumerable<object?> OnCampaigCreation(Campaign campaign, CampaignGraph graph) =>
        campaign.save.prefs.difficulty >= CampaignDifficulty.NormalMode ? []
            : GetBelow<LevelArcConsistency>()!.AssignLevels(campaign.save, graph);
}
