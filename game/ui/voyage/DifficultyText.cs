namespace Varnhold.Skerrywar.UI;

static class DifficultyText
{
    /// <summary>What a difficulty is called.</summary>
    public static string DifficultyTerm(CampaignDifficulty difficulty) => difficulty switch
    {
        CampaignDifficulty.None => "UI/COMMON/ERROR",
        CampaignDifficulty.Easy => "SETTINGS/DIFFICULTY/EASY",
        CampaignDifficulty.Normal or CampaignDifficulty.NormalMode => "SETTINGS/DIFFICULTY/NORMAL",
        CampaignDifficulty.Hard => "SETTINGS/DIFFICULTY/HARD",
        CampaignDifficulty.VeryHard => "SETTINGS/DIFFICULTY/VERY_HARD",
        _ => throw new NotImplementedException($"Unknown Difficulty {difficulty}"),
    };
}
