using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>What a player has done before he comes to an island: he has won all islands before it, and spent his coins.</summary>
static class Career
{
    /// <param name="waitFor">Lets the game go on until something is true.</param>
    public static void Follow(int islands, Action<Func<bool>> waitFor)
    {
        var steward = new Steward(waitFor);
        foreach (var level in Chapters.LevelsOf(1).Take(islands))
        {
            steward.Win(level.levelSetting);
            steward.Spend(level.levelSetting);
        }
        if (CampaignManager.HasInstance) CampaignManager.Instance.GetCampaign()?.FollowPlayer();
    }
}
