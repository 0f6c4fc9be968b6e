using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Shows by itself what a victory has brought beyond coins, such as a new hero. The player has it already.</summary>
static class BattleEndExRewardManager
{
    /// <summary>The way to show it in which the player sees all of it, not the most special thing alone.</summary>
    const int showsAll = 1;

    /// <param name="extra">What the server gave beyond the usual rewards.</param>
    /// <param name="rewards">The usual ones. A hero among them counts, too.</param>
    /// <returns>False if there is nothing to show. Then <paramref name="onClosed"/> isn't called.</returns>
    public static bool ShowPendingExtraReward(LevelNode level, RewardList? extra, RewardList? rewards, Action onClosed)
    {
        if (extra is { Reward.Count: > 0 }
            && StageExReward.Instance._table.FindLast(row => row.LevelIndex == level.levelState.StoryID) is { ShowType: showsAll })
        {
            RewardManager.Instance.Show(extra, onClosed);
            return true;
        }
        var heroes = rewards?.Reward.Where(static reward => reward.Type == ERewardType.HeroType) ?? [];
        if (RewardManager.ToRewardInfos([.. extra?.Reward ?? [], .. heroes], sort: true) is not [var best, ..]) return false;
        NewHeroGetUI.Instance.Show(best, $"{level.levelState.chapter}-{level.levelState.index}");
        var card = NewHeroGetUIContainer.instance;
        card.closed += Leave;
        return true;

        void Leave()
        {
            card.closed -= Leave;
            onClosed();
        }
    }
}
