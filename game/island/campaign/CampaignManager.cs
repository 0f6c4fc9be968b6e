namespace Varnhold.Skerrywar;

/// <summary>Opens and closes campaigns. There is one at a time.</summary>
public sealed class CampaignManager : Singleton<CampaignManager>
{
    public IslandGenerator islandGenerator = null!;

    /// <summary>The object below which campaigns hang.</summary>
    public Transform campaignContainer = null!;

    public event Action<CampaignManager, Campaign>? onExitCampaign;

    readonly WeakRef<Campaign> campaign = new();

    public Campaign? GetCampaign() => campaign.Target;

    /// <summary>Puts a campaign in place of the present one and lets its parts get ready.</summary>
    public IEnumerator<GenInfo> BuildCampaign(Campaign next)
    {
        islandGenerator.ResetGenerator();
        GetCampaign()?.DestroyCampaign();
        campaignContainer.Object.Add(next.Object);
        campaign.Target = next;
        var isWhole = false;
        try
        {
            for (var steps = next.RunGenerators(); steps.MoveNext();) yield return steps.Current;
            isWhole = true;
        }
        finally
        {
            if (!isWhole && GetCampaign() == next) ExitCampaign();    // half a map is worse than none
        }
    }

    /// <summary>Closes the campaign, if there is one, with all its islands.</summary>
    public void ExitCampaign()
    {
        if (GetCampaign() is not { } closing) return;
        onExitCampaign?.Invoke(this, closing);
        closing.DestroyCampaign();
        campaign.Target = null;
    }
}
