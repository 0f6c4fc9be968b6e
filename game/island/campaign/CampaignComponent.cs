namespace Varnhold.Skerrywar.Chapter;

/// <summary>A part of a campaign.</summary>
public abstract class CampaignComponent : ChildComponent<Campaign>
{
    public Campaign? campaign => GetParent();
}
