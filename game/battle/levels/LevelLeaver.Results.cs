using Varnhold.Skerrywar.ProfileInternals;
using Varnhold.Skerrywar.WorldEnvironment;

namespace Varnhold.Skerrywar;

public sealed partial class LevelLeaver
{
    /// <summary>Least number of hours that each battle takes in a campaign.</summary>
    const float hoursPerBattle = 4;

    /// <summary>Stores how the battle went: all of it, or nothing if the battle has no result.</summary>
    void UpdateProfile(Island island)
    {
        var (end, level) = (manager.endOfLevel, island.levelNode);
        var (outcome, campaign, state) = (end.Result, level.campaign!, level.levelState);
        if (outcome is not (LevelResult.Won or LevelResult.Wiped or LevelResult.Fled))
            throw new InvalidOperationException($"unknown reason {outcome}");
        if (end.CheckpointEvent is not (CheckpointState.None or CheckpointState.Saved or CheckpointState.Destroyed))
            throw new InvalidOperationException($"Invalid Checkpoint event - {end.CheckpointEvent}");

        var save = campaign.save;
        var squads = island.playerFaction.squads.OfType<EnglishSquad>().Where(static squad => squad.hero is not null).ToList();
        foreach (var squad in squads) UpdateHero(squad, save, state, outcome);
        foreach (var stats in (CampaignStats[])[save.stats, Profile.user.stats])
        {
            UpdateStats(stats, save, level, outcome, end.isFirstVisit);
            stats.englishKilled += squads.Sum(static squad => squad.BuildBattleReport().Deaths);
            stats.coinsCollected += manager.coinDispenser.CountReward(outcome);
            if (end.CheckpointEvent == CheckpointState.Saved) stats.checkpointsSaved++;
            else if (end.CheckpointEvent == CheckpointState.Destroyed) stats.checkpointsLost++;
        }
        UpdateHouseStates(island, save, outcome);
        UpdateFrontier(level, outcome);
        if (end.FoundItem is { } item && outcome == LevelResult.Won) Profile.AddUpgradeToInventories(item, state.metaReward);
        UpdateCheckpoint(level, end.CheckpointEvent);

        save.battleCount++;
        if (outcome == LevelResult.Won) save.battlesWon++;
        state.isWon |= outcome == LevelResult.Won;
        state.playCount = (byte)Math.Min(state.playCount + 1, byte.MaxValue);
        level.lastOutcome = outcome;
        save.gameOverReason = end.GameOverReason;
        AdvanceDay(save);
        save.weatherSystem = WorldWeather.Instance.weatherSystem;
        foreach (var squad in squads)
            if (!save.deployOrder.Contains(squad.hero!.id)) save.deployOrder.Add(squad.hero.id);
        manager.keeper.Keep(level, squads.ConvertAll(static squad => squad.hero!), outcome);
        Profile.SaveUserSave();
    }

    /// <summary>
    /// Writes what a hero did into his record in the campaign, and whether he fell into the copy of him that fought.
    /// </summary>
    static void UpdateHero(EnglishSquad squad, CampaignSave save, LevelState state, LevelResult outcome)
    {
        var (hero, report) = (squad.hero!, squad.BuildBattleReport());
        var stats = (save.FindHero(hero.id) ?? hero).GetStats();    // the hero in the battle is a copy of the stored one
        stats.islandsVisited++;
        if (squad.HasLeft) stats.timesFled++;
        else if (outcome == LevelResult.Won) stats.islandsWon++;
        if (stats != hero.GetStats()) stats.soldiersLost += report.Deaths;    // else the squad has counted them itself
        foreach (var raiders in report.Monster) stats.KilledViking(raiders.Type, raiders.KillCount);
        if (!squad.hasActiveAgents)
        {
            hero.SetAlive(false);
            hero.deathLevelIndex = state.index;
        }
        else if (state.metaReward && hero.traitUpgrade is { } trait)
            Profile.AddToMetaInventory(trait.definition, trait.level, starting: true);
    }

    static void UpdateStats(CampaignStats stats, CampaignSave save, LevelNode level, LevelResult outcome, bool isFirstVisit)
    {
        var first = isFirstVisit ? 1 : 0;
        stats.islandsVisited++;
        stats.uniqueIslandsVisited += first;
        if (level.isStart && isFirstVisit) stats.heroesRecruited += save.heroes.Count(static hero => hero.recruited);
        if (outcome == LevelResult.Won)
        {
            stats.islandsDefended++;
            stats.uniqueIslandsDefended += first;
            return;
        }
        stats.islandsLost++;
        stats.uniqueIslandsLost += first;
        if (outcome == LevelResult.Fled) stats.islandsFled++;
    }

    static void UpdateHouseStates(Island island, CampaignSave save, LevelResult outcome)
    {
        var areAllSaved = true;
        for (var i = 0; i < island.village.houses.Count; i++)
        {
            var isSaved = outcome == LevelResult.Won && !island.village.houses[i].IsCollapsed;
            island.levelNode.levelState.houses[i].condition = isSaved
                ? HouseState.HouseCondition.Saved : HouseState.HouseCondition.Pillaged;
            areAllSaved &= isSaved;
        }
        save.perfectDefenceStreak = areAllSaved ? save.perfectDefenceStreak + 1 : 0;
    }

    void UpdateFrontier(LevelNode level, LevelResult outcome)
    {
        var campaign = level.campaign!;
        campaign.lastPlayedLevel = level;
        var closed = campaign.levels.FindAll(static other => !other.levelState.unlocked);
        manager.keeper.OpenWays(level, outcome);
        campaign.newlyUnlockedLevels = closed.FindAll(static other => other.levelState.unlocked);
    }

    static void UpdateCheckpoint(LevelNode level, CheckpointState outcome)
    {
        if (outcome == CheckpointState.None) return;
        if (outcome == CheckpointState.Saved)
            foreach (var other in level.campaign!.levels)
                if (other.levelState.checkpointState == CheckpointState.Current) other.levelState.checkpointState = CheckpointState.Saved;
        level.levelState.checkpointState = outcome == CheckpointState.Saved ? CheckpointState.Current : CheckpointState.Destroyed;
    }

    static void AdvanceDay(CampaignSave save)
    {
        var (now, turnStart) = (EnvironmentManager.Instance.day, new Day(save.turnStartDay));
        now.hours = Math.Max(now.hours + Chance.Main.Float(0.5f, 1), turnStart.hours + save.battleCount * hoursPerBattle);
        save.day = now.value;
    }

    /// <summary>Leaves burnt ground around the houses that were lost, for the next visit.</summary>
    static void PaintExtraSoot(Island island)
    {
        for (var i = 0; i < island.village.houses.Count; i++)
            if (!island.village.houses[i].IsCollapsed
                && island.levelNode.levelState.houses[i].condition == HouseState.HouseCondition.Pillaged)
                island.village.houses[i].PaintScorch();
    }
}
