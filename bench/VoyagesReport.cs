using System.Diagnostics;
using System.Numerics;
using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;
using static Varnhold.Skerrywar.LevelObjectReference;

namespace Bench;

/// <summary>Whether every voyage that can be generated can be sailed, how its raids grow, and how far a simple commander gets.</summary>
/// <example>dotnet run -c Release --project bench -- voyages [maps] [voyages] [difficulty] [first seed]</example>
static class VoyagesReport
{
    const int parts = 5, sailed = 100;

    static readonly CampaignDifficulty[] difficulties =
        [CampaignDifficulty.Easy, CampaignDifficulty.Normal, CampaignDifficulty.Hard, CampaignDifficulty.VeryHard];

    /// <param name="maps">How many are made of each difficulty.</param>
    /// <param name="voyages">How many are played to their end, which takes minutes.</param>
    /// <param name="difficulty">From 1 to 4, for those that are played.</param>
    /// <param name="first">The seed of the first of them.</param>
    public static void Write(int maps, int voyages, int difficulty, int first)
    {
        GameLoop.Reset();
        UpgradeTables.Prepare();
        var scene = Scenes.Create("Voyages");
        foreach (var kind in difficulties)
            if (maps > 0) Generate(scene, kind, maps);
        for (var seed = first; seed < first + voyages; seed++) Battles.VoyagePlayer.Play((CampaignDifficulty)difficulty, seed);
    }

    static void Generate(Scene scene, CampaignDifficulty difficulty, int maps)
    {
        var (clock, saves, failures) = (Stopwatch.StartNew(), new List<CampaignSave>(), 0);
        var campaign = VoyageMap.Build(new() { prefs = new(difficulty, skipTutorial: true, allowReplays: false) });
        scene.Add(campaign.Object);
        for (var seed = 0; seed < maps; seed++)
        {
            campaign.save = new() { seed = seed, prefs = campaign.save.prefs };
            try
            {
                for (var steps = CampaignCreation.Run(campaign); steps.MoveNext();) { }
                saves.Add(campaign.save);
            }
            catch (InvalidOperationException e)
            {
                failures++;
                Console.WriteLine($"{difficulty}, seed {seed}: {e.Message}");
            }
        }
        Console.WriteLine($"{difficulty}: {maps} maps, {clock.Elapsed.TotalMilliseconds / maps:0} ms each, {failures} failed");
        Tell("islands", static save => save.levelStates.Count);
        Tell("out of reach", static save => save.levelStates.Count(static level => level.stepsFromStart == GraphNode.unreached));
        Tell("steps to the end", static save => save.levelStates[0].stepsFromEnd);
        Tell("islands that overlap", static save => CountPairs(save.levelStates, static (a, b) =>
            Vector2.Distance(a.pos, b.pos) < a.innerRadius + b.innerRadius));
        Tell("ways that cross", static save => CountPairs(WaysOf(save.levelStates), static (a, b) =>
            a.from != b.from && a.from != b.to && a.to != b.from && a.to != b.to
            && VectorUtility.SegmentsIntersect(a.from.pos, a.to.pos, b.from.pos, b.to.pos)));
        Console.WriteLine($"  {"part of the way",-24}{"waves",8}{"worth",8}{"strength",10}{"kinds",8}{"width",8}");
        foreach (var part in saves.SelectMany(static save => save.levelStates)
            .GroupBy(static level => Math.Min((int)(CampaignSave.LevelFraction(level) * parts), parts - 1))
            .OrderBy(static part => part.Key))
            Console.WriteLine($"  {$"{part.Key + 1} of {parts}",-24}{part.Average(static level => level.wavesCount),8:0.0}"
                + $"{part.Average(static level => level.bountyPerWave),8:0.0}"
                + $"{part.Average(level => StrengthOf(campaign, level)),10:0.0}"
                + $"{part.Average(static level => LevelObjectRegistry.ReferencedNames(level, LevelObjectKind.Enemy).Count()),8:0.0}"
                + $"{part.Average(static level => level.width),8:0.0}");
        campaign.Object.Destroy();
        Battles.VoyageSailors.Write(Math.Min(maps, sailed), seed =>
        {
            var fresh = VoyageMap.Build(new() { seed = seed, prefs = campaign.save.prefs });
            scene.Add(fresh.Object);
            for (var steps = CampaignCreation.Run(fresh); steps.MoveNext();) { }
            return fresh;
        });

        void Tell(string what, Func<CampaignSave, int> count) => Console.WriteLine($"  {what,-24}{saves.Min(count),8}{saves.Max(count),8}");
    }

    static float StrengthOf(Campaign campaign, LevelState level) =>
        campaign.difficultySettings.raiderStrength.Value(level.stepsFromStart, level.stepsFromEnd, CampaignSave.LevelFraction(level), 0);

    static List<(LevelState from, LevelState to)> WaysOf(List<LevelState> levels) =>
        [.. levels.SelectMany(level => level.connections.Where(next => next > level.index).Select(next => (level, levels[next])))];

    static int CountPairs<T>(List<T> things, Func<T, T, bool> counts) =>
        things.Index().Sum(one => things.Skip(one.Index + 1).Count(other => counts(one.Item, other)));
}
