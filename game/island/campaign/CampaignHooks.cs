namespace Varnhold.Skerrywar.Chapter;

// What parts of a campaign implement to take part in its life, in the order of the tree.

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
