namespace Varnhold.Skerrywar;

/// <summary>How hard a campaign is. The order counts: code that asks for more than 3 means the last two.</summary>
public enum CampaignDifficulty { None, Easy, Normal, Hard, VeryHard, NormalMode }
