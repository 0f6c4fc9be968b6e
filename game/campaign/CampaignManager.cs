namespace Varnhold.Skerrywar;

/// <summary>Opens and leaves campaigns.</summary>
public sealed class CampaignManager : Singleton<CampaignManager>;
