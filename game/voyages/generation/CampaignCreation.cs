namespace Varnhold.Skerrywar.Chapter;

/// <summary>Lets all creators of a generated campaign make its levels when it is opened for the first time.</summary>
public sealed class CampaignCreation : CampaignComponent, ICampaignGenerator
{
    public IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign) =>
        campaign.save.levelStates.Count == 0 ? Run(campaign) : Enumerable.Empty<GenInfo>().GetEnumerator();

    /// <summary>A seed always makes the same levels.</summary>
    /// <param name="graph">Holds afterwards what the map was made of.</param>
    public static IEnumerator<GenInfo> Run(Campaign campaign, CampaignGraph? graph = null)
    {
        graph ??= new();
        var chance = new ChainedChance(campaign.save.seed);
        foreach (var creator in campaign.AllBelow<ICampaignCreator>())
        {
            using var steps = creator.OnCampaigCreation(campaign, graph).GetEnumerator();
            while (chance.Step(steps)) yield return new("Campaign");
        }
    }
}
