namespace Varnhold.Skerrywar.Chapter;

// What parts of a campaign implement to take part in its life, in the order of the tree.

/// <summary>Makes what a generated campaign consists of, before it is opened for the first time.</summary>
public interface ICampaignCreator
{
    /// <summary>Works in short steps, which have no value.</summary>
    /// <param name="graph">The campaign's map, which grows from one creator to the next.</param>
    IEnumerable<object?> OnCampaigCreation(Campaign campaign, CampaignGraph graph);
}

/// <summary>Gets ready whenever the campaign is opened.</summary>
public interface ICampaignGenerator
{
    IEnumerator<GenInfo> OnCampaignGeneration(Campaign campaign);
}

/// <summary>Told when the campaign goes for good.</summary>
public interface ICampaignDestroy
{
    void OnCampaignDestroy(Campaign campaign);
}
