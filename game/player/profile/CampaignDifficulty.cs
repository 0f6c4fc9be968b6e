namespace Varnhold.Skerrywar;

/// <summary>Ordered: whoever asks for more than 3 means the last two.</summary>
public enum CampaignDifficulty { None, Easy, Normal, Hard, VeryHard, NormalMode }
