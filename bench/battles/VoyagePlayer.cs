using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.UI;
using App = Varnhold.Skerrywar.App;

namespace Bench.Battles;

/// <summary>
/// Plays whole voyages with the simple commander, who goes where the game advises him to go, and spends all coins on those who fight.
/// </summary>
static class VoyagePlayer
{
    const double frame = 1 / 30.0, longest = 900;

    static int spent;

    public static GameOverReason Play(CampaignDifficulty difficulty, int seed)
    {
        GameLoop.Reset();
        Screen.Close();
        if (Directory.Exists(UserFiles.Folder)) Directory.Delete(UserFiles.Folder, recursive: true);
        Settings.Open(null);
        Chance.Main.Seed(seed);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "96x54", "voyage", $"{(int)difficulty}", $"{seed}"])!);
        (Screen.IsMinimised, AllScenes.hasPlayer) = (true, false);
        Profile.SetMaxDifficulty(CampaignDifficulty.VeryHard);
        Console.WriteLine($"{difficulty}, seed {seed}:");
        spent = 0;
        while (true)
        {
            BattlesReport.WaitForBattle(frame);
            Fight();
            IslandGameplayManager.Instance.levelLeaver.ContinueAfterLevel();
            while (ChartRoad.hasLanded) GameLoop.Frame(frame);
            if (Profile.campaign is not { gameOver: true } ended)
            {
                Spend();
                continue;
            }
            Console.WriteLine($"  {ended.gameOverReason} after {ended.battleCount} battles and {ended.turnCount} nights, "
                + $"with {ended.heroes.Count(static hero => hero.IsOnRoster)} heroes; {spent} coins were spent");
            return ended.gameOverReason;
        }
    }

    /// <summary>Gives away what was found, and then buys the cheapest lesson as long as there are coins.</summary>
    static void Spend()
    {
        var (proxy, before) = (SuperUpgradesCampaignProxy.Current, Profile.campaign!.wallet.Balance);
        foreach (var found in proxy.inventory.ToList())
            if (proxy.heroes.Find(hero => proxy.CanBuy(hero, found.definition, 0)) is { } hero) proxy.Buy(hero, found.definition, 0);
        while (proxy.heroes.MinBy(static hero => hero.CheapestUpgradeCost()) is { } pupil
            && pupil.FindCheapestUpgrade(out var lesson, out var level, out _) && proxy.Buy(pupil, lesson!, level)) { }
        spent += before - proxy.wallet.Balance;
    }

    static void Fight()
    {
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        var (commander, start, squads) = (new Commander(island), Time.Now, island.playerFaction.squads.Count);
        var lulls = new Lulls(island);
        while (!manager.endOfLevel.resultReported)
        {
            if (Time.Now - start > longest) manager.endOfLevel.ReportWon();    // somebody hides where nobody can get at him
            commander.Lead();
            GameLoop.Frame(frame);
            lulls.Look(frame);
        }
        while (!manager.islandStateTree.endOfLevelState.IsActive) GameLoop.Frame(frame);
        var level = island.levelNode.levelState;
        Console.WriteLine($"  {level.index + 1,3} at {CampaignSave.LevelFraction(level),4:0.00}, "
            + $"{level.wavesCount} × {level.bountyPerWave} "
            + $"of strength {level.enemyTypes.Values.Max()} {string.Join(" ", level.enemyTypes.Keys)}: {manager.endOfLevel.Result}, "
            + $"{squads} heroes, {island.playerFaction.squads.Count(static squad => !squad.hasActiveAgents)} and "
            + $"{island.playerFaction.squads.OfType<EnglishSquad>().Sum(static squad => squad.BuildBattleReport().Deaths)} soldiers lost, "
            + $"{island.village.housesLeft} of {island.village.houses.Count} houses left, "
            + $"{(Time.Now - start) / 60:0.0} minutes, {lulls.nowhere:0} s without raiders, {lulls.longest:0} s in one go");
    }
}
