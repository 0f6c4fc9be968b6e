using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using App = Varnhold.Skerrywar.App;

namespace Bench.Battles;

/// <summary>How hard the first chapter's islands are: a simple commander plays each of them some times, without drawing.</summary>
/// <example>dotnet run -c Release --project bench -- battles [times] [level] [scale]</example>
static class BattlesReport
{
    /// <summary>Length of a frame and of the longest battle, in seconds.</summary>
    const double frame = 1 / 30.0, longest = 900;

    /// <param name="Ashore">How many of the raiders got ashore.</param>
    readonly record struct Outcome(bool IsWon, double Seconds, int Houses, int HousesLeft, int SoldiersLost, int Heroes, int HeroesLost,
        int Raiders, int Ashore);

    /// <param name="wanted">The level's number; 0 for all.</param>
    /// <param name="scale">Factor on the number of raiders, to find out how many there can be.</param>
    public static void Write(int times, int wanted, float scale)
    {
        Raid.bountyScale = scale;
        Console.WriteLine($"{"island",-24}{"won",6}{"minutes",9}{"houses saved",14}{"soldiers lost",15}{"heroes lost",13}"
            + $"{"raiders",9}{"ashore",8}");
        foreach (var level in Chapters.LevelsOf(1))
        {
            if (wanted > 0 && level.index != wanted) continue;
            var outcomes = Enumerable.Range(0, times).Select(i => Fight(level.index - 1, i)).ToArray();
            Console.Write($"{level.index,2} {level.Name,-21}{outcomes.Count(static o => o.IsWon) * 100 / times,5}%");
            Console.Write($"{Mean(static o => o.Seconds) / 60,9:f1}{Mean(static o => o.HousesLeft),8:f1} of {outcomes[0].Houses,-3}");
            Console.WriteLine($"{Mean(static o => o.SoldiersLost),15:f1}{Mean(static o => o.HeroesLost),8:f1} of {outcomes[0].Heroes}"
                + $"{Mean(static o => o.Raiders),9:f0}{Mean(static o => o.Ashore),8:f0}");

            double Mean(Func<Outcome, double> what) => outcomes.Average(what);
        }
        GameLoop.Reset();
        Screen.Close();
    }

    /// <summary>Plays one battle with a new player who has come as far as this island.</summary>
    static Outcome Fight(int level, int seed)
    {
        Start(level, seed);
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        var commander = new Commander(island);
        var (raiders, ashore) = (0, new HashSet<Agent>());
        island.raid.onWaveStarted += wave =>
            raiders += island.raid.waves[wave].landings.SelectMany(static landing => landing.loads).Sum(static load => load.count);
        var start = Time.Now;
        while (!manager.endOfLevel.resultReported)
        {
            if (Time.Now - start > longest)
            {
                var left = island.enemyFaction.agents.Select(static raider => $"{raider.Name} {raider.worldPosition}");
                Console.Error.WriteLine($"Island {level + 1}, seed {seed}: no end. Raiders: {string.Join(", ", left)}");
                break;
            }
            commander.Lead();
            ashore.UnionWith(island.enemyFaction.agents.Where(static raider => raider.navPos.hasIsland));
            GameLoop.Frame(frame);
        }
        var squads = island.playerFaction.squads.OfType<EnglishSquad>().ToList();
        return new(island.enemyFaction.agents.Count == 0
            && squads.Exists(static squad => squad.hasActiveAgents) && island.village.housesLeft > 0,
            Time.Now - start, island.village.houses.Count, island.village.houses.Count(static house => house.IsStanding),
            squads.Sum(static squad => squad.BuildBattleReport().Deaths),
            squads.Count, squads.Count(static squad => !squad.hasActiveAgents), raiders, ashore.Count);
    }

    public static void Start(int level, int seed)
    {
        GameLoop.Reset();
        NearServer.Stop();    // or it would still know the player before, whose bread runs out
        Screen.Close();
        if (Directory.Exists(UserFiles.Folder)) Directory.Delete(UserFiles.Folder, recursive: true);
        Settings.Open(null);
        Chance.Main.Seed(seed + 1);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "96x54"])!);
        Screen.IsMinimised = true;
        WaitFor(static () => DataManager.Player is not null);
        Career.Follow(level, WaitFor);
        AllScenes.hasPlayer = false;
        WaitForBattle(frame);
    }

    /// <summary>Runs the game until the squads stand on the next island.</summary>
    public static void WaitForBattle(double frame) =>
        FlyUntil(static () => ChartRoad.hasLanded && IslandGameplayManager.Instance.islandStateTree.battleState.IsActive, frame);

    /// <summary>Lets frames fly by until something has happened, but no faster than workers and the server can follow.</summary>
    public static void FlyUntil(Func<bool> happened, double frame)
    {
        for (var i = 0; !happened(); i++)
        {
            GameLoop.Frame(frame);
            if (i % 20 == 0) Thread.Sleep(1);
        }
    }

    /// <summary>Runs the game until a reply has come, for which the server in the game needs some time.</summary>
    public static void WaitFor(Func<bool> reply)
    {
        var clock = Stopwatch.StartNew();
        for (var last = 0.0; !reply();)
        {
            Thread.Sleep(1);
            var now = clock.Elapsed.TotalSeconds;
            GameLoop.Frame(now - last);
            last = now;
        }
    }
}
