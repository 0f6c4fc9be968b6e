namespace Varnhold.Skerrywar;

/// <summary>
/// How time passes on a voyage. Each hero fights once, then he needs a rest. When nobody can fight any more, a night passes, and the raiders
/// behind the ship come nearer.
/// </summary>
public static class VoyageTurns
{
    /// <summary>Nights after which the raiders have come one step nearer.</summary>
    const int turnsPerVikingProgress = 2;

    public const int maxSquads = 4;

    /// <summary>Those who land on an island: the first heroes who are rested, and the one who lives there.</summary>
    public static List<HeroDefinition> Landing(LevelNode level)
    {
        var host = level.Hero is { IsAvailable: true } hero ? hero : null;
        var rested = level.campaign!.save.heroes.Where(static hero => hero.CanFight).Take(host is null ? maxSquads : maxSquads - 1).ToList();
        if (host is not null) rested.Add(host);
        return rested;
    }

    /// <summary>Ends a battle: its heroes are tired, the one of the island joins after a victory, and if nobody can go on, night falls.</summary>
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
        }
        if (!save.AnyHeroFlagged) PassNight(save);
        if (!save.gameOver) save.gameOverReason = ReasonToEnd(campaign);
        foreach (var node in campaign.levels) node.BehindFrontier.SetActive(node.IsBehindFrontier);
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
        : !campaign.levels.Exists(static level => level.isPlayable) ? GameOverReason.NoLevels
        : GameOverReason.None;
}
