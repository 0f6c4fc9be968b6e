namespace Varnhold.Skerrywar;

/// <summary>
/// How time passes on a voyage. Each hero fights once, then he needs a rest. When nobody is left who can fight, a night passes, and the
/// raiders behind the ship come nearer.
/// </summary>
public static class VoyageTurns
{
    /// <summary>Nights after which the raiders have come one step nearer.</summary>
    const int turnsPerVikingProgress = 2;

    /// <summary>
    /// Those who land on an island unless the player chooses others: the first heroes who are rested, and the one who lives there. They are
    /// as many each time as a night's battles need, so that nobody is left to fight alone. Who can fight several times goes before others.
    /// </summary>
    public static List<HeroDefinition> Landing(LevelNode level)
    {
        var rested = level.campaign!.save.heroes.Where(static hero => hero.CanFight).OrderByDescending(SortiesLeft).ToList();
        var host = level.Hero is { IsAvailable: true } here ? here : null;
        var places = Protocol.Conditions.mostHeroes - (host is null ? 0 : 1);
        var sorties = rested.Sum(SortiesLeft);
        var battles = Math.Max((sorties + places - 1) / places, rested.Select(SortiesLeft).FirstOrDefault());
        if (battles > 1) rested = rested.GetRange(0, (sorties + battles - 1) / battles);
        if (host is not null) rested.Add(host);
        return rested;

        static int SortiesLeft(HeroDefinition hero) => hero.sortiesAllowed - hero.sortiesUsed;
    }

    /// <summary>Opens the ways from an island: all of them after a victory, only the shortest after a defeat.</summary>
    public static void OpenWays(LevelNode level, LevelResult outcome)
    {
        var closed = level.Neighbours.Where(static next => next is { levelState.unlocked: false, IsBehindFrontier: false });
        if (outcome != LevelResult.Won) closed = closed.OrderBy(static next => next.levelState.stepsFromEnd).Take(1);
        foreach (var next in closed.ToList()) next.levelState.unlocked = true;
        level.campaign!.CountStepsFromUnlock();
    }

    /// <summary>Ends a battle: its heroes are tired, the one of the island joins after a victory, and night may fall.</summary>
    public static void EndBattle(LevelNode level, IEnumerable<HeroDefinition> fighters, LevelResult outcome)
    {
        var campaign = level.campaign!;
        var save = campaign.save;
        foreach (var hero in fighters)
        {
            hero.sortiesUsed++;
            if (hero.recruited || !hero.IsAlive || outcome != LevelResult.Won) continue;
            hero.recruited = true;
            save.stats.heroesRecruited++;
            Profile.user.stats.heroesRecruited++;
        }
        if (!save.heroes.Exists(static hero => hero.CanFight)) PassNight(save);
        if (!save.gameOver) save.gameOverReason = ReasonToEnd(campaign);
    }

    static void PassNight(CampaignSave save)
    {
        foreach (var hero in save.heroes) hero.sortiesUsed = 0;
        save.turnCount++;
        if (save.turnCount % turnsPerVikingProgress == 0) save.vikingFrontierPosition++;
    }

    static GameOverReason ReasonToEnd(Campaign campaign) =>
        !campaign.save.heroes.Exists(static hero => hero.IsOnRoster) ? GameOverReason.AllDead
        : campaign.levels[^1].IsBehindFrontier ? GameOverReason.VikingFrontier
        : campaign.Next is null ? GameOverReason.NoLevels
        : GameOverReason.None;
}
