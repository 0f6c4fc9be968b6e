namespace Varnhold.Skerrywar.Chapter;

/// <summary>A part of a campaign that knows which one.</summary>
public abstract class CampaignComponent : ChildComponent<Campaign>
{
    public Campaign? campaign => GetParent();
}
