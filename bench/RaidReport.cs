using Engine;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>The raids of a chapter as they are planned, and how long a large one holds up the frames.</summary>
/// <example>dotnet run -c Release --project bench -- raids [chapter]</example>
static class RaidReport
{
    const double frame = 1 / 60.0;

    /// <summary>The level whose shores have the most room.</summary>
    const int largeFleet = 8;

    /// <param name="chapter">Its number; 0 for the first one and the frames.</param>
    public static void Write(int chapter)
    {
        Console.WriteLine("When which ships come: their crew, where they sail from the fog, and when they land");
        foreach (var level in Chapters.LevelsOf(Math.Max(chapter, 1)))
        {
            var setting = level.levelSetting;
            Engine.CommandLine.Arguments = ["island", $"{setting.index}"];
            Open(0);
            Console.WriteLine($"{level.Name}: {Raid.TotalBountyWeight} of {setting.wavesCount * setting.bountyPerWave}");
            foreach (var wave in Raid.waves)
                Console.WriteLine($"{wave.startTime,5:0} s  {string.Join(", ", wave.landings.Select(Describe))}");
            Sample(setting.wavesCount * setting.bountyPerWave);
        }

        Engine.CommandLine.Arguments = [];
        if (chapter == 0) TellFrames();
        GameLoop.Reset();
        Screen.Close();
    }

    /// <summary>The longest frames with the largest fleet that a level may bring.</summary>
    static void TellFrames()
    {
        var large = Chapters.LevelsOf(1)[largeFleet].levelSetting;
        (large.wavesCount, large.bountyPerWave) = (10, 10);
        Fight();    // the first run compiles code that players get in compiled form
        // On a busy machine frames are held up by others, so the least disturbed round counts.
        var rounds = Enumerable.Range(0, 4).Select(static _ => Fight()).ToArray();
        Console.WriteLine($"""

            The longest frame without its drawing, in ms:
            {rounds.Min(static r => r.Preparing):0.0} behind the closed fog, while a battle with {rounds[0].Ships} ships is prepared,
            {rounds.Min(static r => r.Deploying):0.0} while the fog closes and opens, and the squads come ashore,
            {rounds.Min(static r => r.Landing):0.0} while its largest wave lands, with {rounds[0].Crew} men
            """);
    }

    /// <summary>Plans the raid of an island many times, to find out whether it is always worth what it should be.</summary>
    static void Sample(int wanted)
    {
        const int plans = 50;
        var (island, worth, waves, ships, single, alike, raiders) =
            (IslandGameplayManager.Instance.currentIsland.Target!, new List<int>(), 0, 0, 0, 0, 0);
        var finale = 0f;
        for (var i = 0; i < plans; i++)
        {
            using (var steps = Raid.OnIslandEnter(island))
                while (steps.MoveNext()) { }
            worth.Add(Raid.TotalBountyWeight);
            finale += Raid.waves[^1].bountyWeight / (float)Raid.waves.SkipLast(1).Average(static wave => wave.bountyWeight) / plans;
            waves += Raid.waves.Count;
            foreach (var wave in Raid.waves)
            {
                var landings = wave.shipGroups.SelectMany(static group => group.landings).ToList();
                var loads = landings.SelectMany(static landing => landing.loads).ToList();
                ships += landings.Count;
                raiders += loads.Sum(static load => load.count);
                if (landings.Count == 1) single++;
                if (loads.TrueForAll(load => load.enemyKind == loads[0].enemyKind)) alike++;
            }
        }
        Console.WriteLine($"  In {plans} plans {worth.Average() / wanted:p0} of it, {(float)worth.Min() / wanted:p0} to "
            + $"{(float)worth.Max() / wanted:p0}, the last wave {finale:0.0} times the others, "
            + $"{(float)waves / plans:0.0} waves, {(float)ships / plans:0.0} ships, {(float)raiders / waves:0.0} raiders a wave, "
            + $"{(float)single / waves:p0} of the waves with one ship, {(float)alike / waves:p0} with one kind");
    }

    static (double Preparing, double Deploying, double Landing, int Ships, int Crew) Fight()
    {
        var clock = Open(largeFleet);
        IslandGameplayManager.Instance.levelLeaver.RestartLevel();
        var closing = Longest(clock, static () => !FogVeil.Instance.isClosed, atLeast: 1);
        var preparing = Longest(clock, static () => FogVeil.Instance.isClosed, atLeast: 1);
        var deploying = Longest(clock, static () => !IslandGameplayManager.Instance.islandStateTree.battleState.IsActive, atLeast: 60);
        var largest = Raid.waves.MaxBy(static wave => wave.landings.Sum(static landing => landing.ship!.PassengerCount))!;
        var crew = largest.landings.Sum(static landing => landing.ship!.PassengerCount);
        Raid.StartRoutine(largest.Run());
        var landing = Longest(clock,
            () => largest.landings.Any(static landing => landing.ship is { landed: false, Progress: < 1 }), atLeast: 60);
        return (preparing, Math.Max(closing, deploying), landing, Raid.waves.Sum(static wave => wave.landings.Count), crew);
    }

    static Raid Raid => IslandGameplayManager.Instance.currentIsland.Target!.raid;

    static string Describe(Varnhold.Skerrywar.RaidGeneration.Landing landing) =>
        string.Join(" + ", landing.loads.Select(static load => $"{load.count} {load.kindName}"))
            + $" ({landing.approach.length:0.0} units, {landing.startTime + landing.approach.inboundTime:0} s)";

    static FrameClock Open(int level)
    {
        Battles.BattlesReport.Start(level, seed: level);
        var clock = new FrameClock();
        Scenes.Keep(new("Clock") { clock });
        return clock;
    }

    /// <param name="most">Most frames to measure, so that a battle which is over too soon doesn't hold it up.</param>
    static double Longest(FrameClock clock, Func<bool> goesOn, int atLeast, int most = 3000)
    {
        var longest = 0.0;
        for (var i = 0; i < atLeast || goesOn() && i < most; i++)
        {
            clock.Start();
            GameLoop.Frame(frame);
            longest = Math.Max(longest, clock.work);
        }
        return longest;
    }
}
