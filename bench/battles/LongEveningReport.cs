using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;

namespace Bench.Battles;

/// <summary>
/// Finds out whether many battles in a row leave anything in memory: dotnet run -c Release --project bench -- evening [battles]
/// </summary>
static class LongEveningReport
{
    const double frame = 0.1;

    public static void Write(int battles)
    {
        Raid.bountyScale = 0.3f;
        BattlesReport.Start(0, seed: 0);
        Console.WriteLine($"{"battles",8}{"managed MB",12}{"process MB",12}{"objects",9}");
        for (var i = 0; i <= battles; i++)
        {
            if (i % 10 == 0) Tell(i);
            Fight();
            IslandGameplayManager.Instance.levelLeaver.ContinueAfterLevel();
            while (ChartRoad.hasLanded) GameLoop.Frame(frame);
            BattlesReport.WaitForBattle(frame);
        }
        GameLoop.Reset();
        Screen.Close();
    }

    /// <summary>Fights a battle in which all raiders die at once.</summary>
    static void Fight()
    {
        var manager = IslandGameplayManager.Instance;
        while (manager.endOfLevel.Result == LevelResult.None)
        {
            foreach (var raider in manager.currentIsland.Target!.enemyFaction.agents.ToArray()) raider.Despawn();
            GameLoop.Frame(frame);
            if (manager.endOfLevel.resultReported) Thread.Sleep(1);    // the server has to keep up
        }
    }

    static void Tell(int battles)
    {
        var managed = GC.GetTotalMemory(forceFullCollection: true) / 1e6;
        using var process = Process.GetCurrentProcess();
        Console.WriteLine($"{battles,8}{managed,12:f0}{process.WorkingSet64 / 1e6,12:f0}"
            + $"{Scenes.Every<Component>(inactive: true).Count(),9}");
    }
}
