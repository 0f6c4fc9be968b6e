using Proto;
using Tests;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>
/// What a player has done before he comes to an island: he has won all islands before it, and spent his coins on the cheapest upgrades of
/// his heroes.
/// </summary>
static class Career
{
    /// <param name="waitFor">Lets the game go on until something is true.</param>
    public static void Follow(int islands, Action<Func<bool>> waitFor)
    {
        foreach (var level in Chapters.LevelsOf(1).Take(islands))
        {
            Conquest.Win(level.levelSetting, waitFor);
            while (Cheapest() is { } lesson)
            {
                var ended = false;
                lesson.onFailure = _ => ended = true;
                var before = DataManager.Player!.GetGold().count;
                lesson.Send();
                waitFor(() => ended || DataManager.Player!.GetGold().count != before);
                if (ended) break;
            }
        }
        if (CampaignManager.HasInstance) CampaignManager.Instance.GetCampaign()?.FollowPlayer();
    }

    /// <summary>The cheapest upgrade; nothing if there are too few coins.</summary>
    static GameCommand? Cheapest()
    {
        var player = DataManager.Player!;
        var lessons = new List<(int Price, Func<GameCommand> Command)>();
        foreach (var hero in player.GetHarbingersSorted())
        {
            Offer(AttributeLevelInfo.Instance.Find(hero.hpLevel),
                static row => (row.Cost[2], row.CostFrag), () => new UpgradeHpCommand(hero.Uuid));
            Offer(AttributeLevelInfo.Instance.Find(hero.attackLevel),
                static row => (row.Cost[2], row.CostFrag), () => new UpgradeAttackCommand(hero.Uuid));
            if (hero.classJob != HeroClass.MILITIA)
                Offer(ClassLevelInfo.Instance.Find(hero.classLevel),
                    static row => (row.CostRes[0]!.list[2], row.CostFrag), () => new UpgradeStageCommand(hero.Uuid));
        }
        var best = lessons.MinBy(static lesson => lesson.Price);
        return best.Command is null || best.Price > player.GetGold().count ? null : best.Command();

        void Offer<T>(T? row, Func<T, (int Coins, int Ribbons)> price, Func<GameCommand> command) where T : class
        {
            if (row is not null && price(row) is (var coins, 0)) lessons.Add((coins, command));
        }
    }
}
