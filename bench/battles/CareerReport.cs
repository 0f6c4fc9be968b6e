using System.Diagnostics;
using System.Globalization;
using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Server;
using App = Varnhold.Skerrywar.App;

namespace Bench.Battles;

/// <summary>
/// How a whole career feels: players go from island to island, are paid by the rules of the server, and spend it on their heroes. A lost
/// island is tried again. Each career is a process of its own.
/// </summary>
/// <example>dotnet run -c Release --project bench -- career [careers] [first chapter] [last chapter] [talent]</example>
static class CareerReport
{
    /// <summary>The word for a process that plays one career.</summary>
    public const string one = "one-career";

    const int atOnce = 2;

    /// <summary>Length of a frame and of the longest battle, in seconds.</summary>
    const double frame = 1 / 30.0, longest = 900;

    /// <summary>Minutes between two battles, minutes of play in an evening, and between two evenings, while the villages save.</summary>
    const double menus = 1.9, evening = 60, pause = 4 * 60;

    /// <summary>After so many tries the player goes on as if he had held the island.</summary>
    const int mostTries = 8;

    /// <summary>What a career's process tells about an island, in this order.</summary>
    enum Cell
    {
        Island, Name, Tries, AtOnce, HousesKept, Houses, Stars, Minutes, Raiders, Frame, Morale, Coins,
        Ashore, Empty, Emptiest, Calm, Lessons, Heroes,
    }

    /// <summary>The server's clock. It goes on by the minutes that a battle would take.</summary>
    sealed class Clock : TimeProvider
    {
        double ahead;

        public override DateTimeOffset GetUtcNow() => DateTimeOffset.UtcNow.AddMinutes(ahead);

        public void Advance(double minutes)
        {
            ahead += minutes;
            DataManager.SetServerTime(GetUtcNow().ToUnixTimeMilliseconds());
        }
    }

    readonly record struct Battle(Island Island, bool IsWon, double Minutes, int Raiders, double SlowestFrame, Lulls Lulls)
    {
        /// <summary>The shares of the battle in which raiders are ashore, and nobody is anywhere.</summary>
        public double Fighting => Lulls.ashore / 60 / Minutes;
        public double Emptiness => Lulls.nowhere / 60 / Minutes;

        public int HousesLeft => Island.village.houses.Count(static house => house.IsStanding);
        public int SquadsLeft => Island.playerFaction.squads.OfType<EnglishSquad>().Count(static squad => squad.hasActiveAgents);
    }

    static readonly Clock clock = new();
    static readonly Steward steward = new(BattlesReport.WaitFor);

    /// <summary>The island to which the game leads the player.</summary>
    static LevelNode? Next => CampaignManager.HasInstance ? CampaignManager.Instance.GetCampaign()?.Next : null;

    /// <summary>Minutes since the evening began.</summary>
    static double played;

    // All careers

    public static void Write(int careers, int first, int last, Talent talent)
    {
        var lines = new List<string[]>();
        Parallel.For(0, careers, new() { MaxDegreeOfParallelism = atOnce }, seed =>
        {
            string[] words = [one, $"{seed}", $"{first}", $"{last}", $"{talent}"], own = Environment.GetCommandLineArgs();
            var program = Environment.ProcessPath!;
            using var career = Process.Start(new ProcessStartInfo(program,
                Path.GetFileNameWithoutExtension(program) == "dotnet" ? [own[0], .. words] : words)
            { RedirectStandardOutput = true })!;
            while (career.StandardOutput.ReadLine() is { } line)
                if (line.Split('\t') is { Length: > (int)Cell.Heroes } cells)
                    lock (lines) lines.Add(cells);
        });
        Tell(lines);
    }

    static void Tell(List<string[]> lines)
    {
        Console.WriteLine($"{"island",-24}{"held at once",13}{"tries",7}{"most",6}{"houses kept",13}{"stars",7}{"minutes",9}{"raiders",9}"
            + $"{"ms a frame",12}{"morale",8}{"coins left",12}{"ashore",8}{"at sea",8}{"nobody",8}{"emptiest",10}{"calm",8}"
            + "  class, health, blows, skill and gear of those who landed");
        foreach (var island in lines.GroupBy(static cells => int.Parse(cells[0])).OrderBy(static island => island.Key))
        {
            var any = island.First();
            Console.WriteLine($"{island.Key,2} {any[(int)Cell.Name],-21}{Mean(Cell.AtOnce) * 100,12:f0}%{Mean(Cell.Tries),7:f1}"
                + $"{Most(Cell.Tries),6}{Mean(Cell.HousesKept),7:f1} of {any[(int)Cell.Houses],-2}"
                + $"{Mean(Cell.Stars),7:f1}{Mean(Cell.Minutes),9:f1}"
                + $"{Mean(Cell.Raiders),9:f0}{Most(Cell.Frame),12:f1}{Mean(Cell.Morale),8:f0}{Mean(Cell.Coins),12:f0}"
                + $"{Mean(Cell.Ashore) * 100,7:f0}%{(1 - Mean(Cell.Ashore) - Mean(Cell.Empty)) * 100,7:f0}%{Mean(Cell.Empty) * 100,7:f0}%"
                + $"{Most(Cell.Emptiest) * 100,9:f0}%{Most(Cell.Calm),6:f0} s  {any[(int)Cell.Heroes]}");

            double Mean(Cell cell) => island.Average(cells => Number(cells, cell));
            double Most(Cell cell) => island.Max(cells => Number(cells, cell));
        }
        foreach (var chapter in lines.GroupBy(static cells => (int.Parse(cells[0]) + 9) / 10).OrderBy(static chapter => chapter.Key))
            Console.WriteLine($"Chapter {chapter.Key}: {chapter.Average(static cells => Number(cells, Cell.AtOnce)):p0} held at once, "
                + $"{chapter.Average(static cells => Number(cells, Cell.Tries)):f2} battles and "
                + $"{chapter.Average(static cells => Number(cells, Cell.Stars)):f1} stars an island, "
                + "no house lost on "
                + $"{chapter.Average(static cells => Number(cells, Cell.HousesKept) < Number(cells, Cell.Houses) ? 0 : 1):p0}, "
                + $"raiders ashore for {chapter.Average(static cells => Number(cells, Cell.Ashore)):p0} of a battle, "
                + $"nobody there for at most {chapter.Max(static cells => Number(cells, Cell.Calm)):f0} s, "
                + $"nobody anywhere for {chapter.Average(static cells => Number(cells, Cell.Empty)):p0}, "
                + $"at most {chapter.Max(static cells => Number(cells, Cell.Emptiest)):p0}, "
                + $"lessons up to level {chapter.Max(static cells => Number(cells, Cell.Lessons)):f1}");
        var careers = lines.Select(static cells => cells[0]).CountBy(static island => island).Max(static island => island.Value);
        var hours = lines.Sum(static cells => Number(cells, Cell.Minutes) + Number(cells, Cell.Tries) * menus) / 60 / careers;
        Console.WriteLine($"{hours:f1} hours with all that is between the battles");
    }

    static double Number(string[] cells, Cell cell) => double.Parse(cells[(int)cell], CultureInfo.InvariantCulture);

    // One career

    /// <summary>Plays the chapters from the first to the last one. All islands before them are won without a fight.</summary>
    public static void Play(int seed, int first, int last, Talent talent)
    {
        Commander.talent = talent;
        Settings.Open(null);
        var settings = new ServerSettings { database = Path.Combine(UserFiles.Folder, "players.db"), isAtHome = true };
        NearServer.current = new GameServer(settings, Log.Error, clock);
        Open(seed);
        for (var chapter = 1; chapter < first; chapter++)
        {
            foreach (var level in Chapters.LevelsOf(chapter)) Pass(level.levelSetting);
            steward.OpenChapter(chapter + 1);
        }
        for (var chapter = first; chapter <= last; chapter++)
        {
            for (var i = 0; i < Chapters.LevelsOf(chapter).Count; i++) Hold(seed * 1000 + chapter * 100 + i * 10);
            if (chapter < last) steward.OpenChapter(chapter + 1);
        }
        GameLoop.Reset();
        NearServer.Stop();
        Screen.Close();
    }

    static void Pass(LevelSetting level)
    {
        const int minutes = 4;
        steward.Win(level);
        steward.Spend(level);
        GoOn(minutes);
    }

    /// <summary>Fights on the island to which the game leads, until it is held, and writes a line about it.</summary>
    static void Hold(int seed)
    {
        var (minutes, fighting, emptiness, calm) = (0.0, new List<double>(), new List<double>(), 0.0);
        for (var tries = 1; ; tries++)
        {
            Open(seed + tries);
            AllScenes.hasPlayer = false;    // the game sails on by itself
            BattlesReport.FlyUntil(static () => Next is not null, frame);
            var level = Next!.levelState.levelTopology!;
            var setting = level.levelSetting;
            steward.Spend(setting);
            var heroes = steward.LineUp(setting);
            var levels = string.Join("  ", heroes.Select(static hero => $"{hero.classJob.ToString()[0]}{hero.classLevel}"
                + $" {hero.hpLevel} {hero.attackLevel} {hero.skill?.level ?? 0} {hero.equip?.level ?? 0}"));
            var morale = heroes.Average(static hero => hero.GetVitality());
            var battle = Fight();
            minutes += battle.Minutes;
            fighting.Add(battle.Fighting);
            emptiness.Add(battle.Emptiness);
            calm = Math.Max(calm, battle.Lulls.longestCalm);
            Console.Error.WriteLine($"{level.Name}, {(battle.IsWon ? "held" : "lost")} in {battle.Minutes:f1} minutes, "
                + $"raiders ashore for {battle.Fighting:p0}, nobody there for {battle.Lulls.longestCalm:f0} s, "
                + $"nobody anywhere for {battle.Emptiness:p0}, {battle.HousesLeft} houses and {battle.SquadsLeft} squads left: {levels}");
            if (!battle.IsWon && tries < mostTries)
            {
                GoOn(battle.Minutes);
                continue;
            }
            if (battle.IsWon) steward.TakeSpoils();
            else steward.Win(setting);
            Console.WriteLine(string.Join('\t', new object[]
            {
                setting.index, level.Name, tries, battle.IsWon && tries == 1 ? 1 : 0, battle.HousesLeft,
                battle.Island.village.houses.Count, DataManager.Player!.FindLevelProgress(setting.index)!.Stars.Sum(), minutes,
                battle.Raiders, battle.SlowestFrame, morale, Steward.Coins, fighting.Average(),
                emptiness.Average(), emptiness.Max(), calm,
                heroes.Average(static hero => (hero.classLevel + hero.hpLevel + hero.attackLevel) / 3.0), levels,
            }.Select(static cell => Convert.ToString(cell, CultureInfo.InvariantCulture))));
            GoOn(battle.Minutes);
            return;
        }
    }

    /// <summary>Lets the time pass that a battle takes with all around it, and the next evening begin when this one is over.</summary>
    static void GoOn(double minutes)
    {
        clock.Advance(minutes + menus);
        played += minutes + menus;
        if (played < evening) return;
        played = 0;
        clock.Advance(pause);
        steward.Harvest();
    }

    /// <summary>Starts the game anew.</summary>
    static void Open(int seed)
    {
        GameLoop.Reset();
        Screen.Close();
        Chance.Main.Seed(seed + 1);
        App.Program.Start(App.Options.Read(["--offscreen", "--size", "96x54"])!);
        Screen.IsMinimised = true;
        BattlesReport.WaitFor(static () => DataManager.Player is not null);
    }

    static Battle Fight()
    {
        const int framesASecond = 30;
        BattlesReport.WaitForBattle(frame);
        var manager = IslandGameplayManager.Instance;
        var island = manager.currentIsland.Target!;
        var (commander, lulls) = (new Commander(island), new Lulls(island));
        var raiders = island.raid.waves.SelectMany(static wave => wave.landings).SelectMany(static landing => landing.loads)
            .Sum(static load => load.count);
        var (start, frames, work, slowest) = (Time.Now, 0, 0.0, 0.0);
        while (!manager.endOfLevel.resultReported)
        {
            if (Time.Now - start > longest)
            {
                var left = island.enemyFaction.agents.Select(static raider => $"{raider.Name} {raider.worldPosition}");
                Console.Error.WriteLine($"{island.levelNode.levelState.nameTerm}: no end. Raiders: {string.Join(", ", left)}");
                manager.endOfLevel.ReportWiped();
            }
            commander.Lead();
            var before = ThreadClock.Now;
            GameLoop.Frame(frame);
            work += ThreadClock.Now - before;
            lulls.Look(frame);
            if (++frames % framesASecond == 0) (slowest, work) = (Math.Max(slowest, work / framesASecond), 0);
        }
        var minutes = (Time.Now - start) / 60;
        BattlesReport.WaitFor(() => manager.endOfLevel.Result != LevelResult.None);
        return new(island, manager.endOfLevel.Result == LevelResult.Won, minutes, raiders, slowest, lulls);
    }
}
