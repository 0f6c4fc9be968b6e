namespace Varnhold.Skerrywar.Chapter;

/// <summary>A part of a campaign that knows which one.</summary>
public abstract class CampaignComponent : Component
{
    readonly WeakRef<Campaign> known = new();

    /// <summary>The nearest one above.</summary>
    public Campaign? campaign => known.Target ?? (known.Target = GetAbove<Campaign>());
}
