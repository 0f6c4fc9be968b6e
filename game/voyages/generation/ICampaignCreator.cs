namespace Varnhold.Skerrywar.Chapter;

/// <summary>Makes what a generated campaign consists of, before it is opened for the first time.</summary>
public interface ICampaignCreator
{
    /// <summary>Works in short steps, which have no value.</summary>
    /// <param name="graph">The campaign's map, which grows from one creator to the next.</param>
    IEnumerable<object?> OnCampaigCreation(Campaign campaign, CampaignGraph graph);
}
