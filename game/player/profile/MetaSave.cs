namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>The places in which campaigns can be kept.</summary>
/// <remarks>They are empty so far: the player has one voyage at a time, which <see cref="Profile"/> keeps in a file of its own.</remarks>
public sealed class MetaSave
{
    public int maxCampaignSlots = 5;
    public bool hasLimitedSlots = true;

    /// <summary>The campaigns by their places; null where a place is free.</summary>
    public List<CampaignSaveMeta?> campaigns = [];

    /// <summary>Number of the first free place; -1 if there is none.</summary>
    public int FirstFreeSlot => campaigns.IndexOf(null);

    public int FirstTakenSlot => campaigns.FindIndex(static campaign => campaign is not null);

    public bool HasSaves => FirstTakenSlot != -1;

    public bool HasFreeSlot => !hasLimitedSlots || FirstFreeSlot >= 0;
}
