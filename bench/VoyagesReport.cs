using System.Diagnostics;
using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;

namespace Bench;

/// <summary>Whether every voyage that can be generated can be sailed, and what awaits those who do.</summary>
/// <example>dotnet run -c Release --project bench -- voyages [maps]</example>
static class VoyagesReport
{
    static readonly CampaignDifficulty[] difficulties =
        [CampaignDifficulty.Easy, CampaignDifficulty.Normal, CampaignDifficulty.Hard, CampaignDifficulty.VeryHard];

    /// <param name="voyages">How many are played to their end.</param>
    public static void Write(int maps, int voyages)
    {
        GameLoop.Reset();
        UpgradeTables.Prepare();
        var scene = Scenes.Create("Voyages");
        foreach (var difficulty in difficulties)
            if (maps > 0) Generate(scene, difficulty, maps);
        for (var seed = 1; seed <= voyages; seed++) Battles.VoyagePlayer.Play(CampaignDifficulty.Easy, seed);
    }

    static void Generate(Scene scene, CampaignDifficulty difficulty, int maps)
    {
        var start = Stopwatch.StartNew();
        var (saves, failures) = (new List<CampaignSave>(), 0);
        var campaign = VoyageMap.Build(new() { prefs = new(difficulty, skipTutorial: true, allowReplays: false) });
        scene.Add(campaign.Object);
        for (var seed = 0; seed < maps; seed++)
        {
            Chance.Main.Seed(seed);
            campaign.save = new() { seed = seed, prefs = campaign.save.prefs };
            try
            {
                for (var steps = CampaignCreation.Run(campaign); steps.MoveNext();) { }
                saves.Add(campaign.save);
            }
            catch (Exception e)
            {
                failures++;
                Console.WriteLine($"{difficulty} {seed}: {e}");
            }
        }
        Console.WriteLine($"{difficulty}: {maps} maps in {start.Elapsed.TotalSeconds:0.0} s, {failures} failed");
        var levels = saves.SelectMany(static save => save.levelStates).ToList();
        Tell("levels", save => save.levelStates.Count);
        Tell("out of reach", save => save.levelStates.Count(static level => level.stepsFromStart == 255 || level.stepsFromEnd == 255));
        Tell("steps to the end", save => save.levelStates[0].stepsFromEnd);
        Tell("raiders' advances to the end", save => save.levelStates[^1].frontierDepth);
        Tell("width of the map", save => GraphGenerator.RectOf(save.levelStates).Width);
        Tell("overlapping islands", Overlaps);
        Tell("crossing ways", Crossings);
        Tell("heroes", save => save.levelStates.Count(static level => level.heroId > 0));
        Tell("things", save => save.levelStates.Count(static level => level.item is not null));
        Tell("checkpoints", save => save.levelStates.Count(static level => level.checkpointState != CheckpointState.None));
        Tell("coins", save => save.levelStates.Sum(static level => level.coinTarget));
        Tell("nodes out of order", save => save.levelStates.Zip(save.levelStates.Skip(1)).Count(static pair => pair.First.stepsFromStart > pair.Second.stepsFromStart));
        Console.WriteLine("  part of the way, waves, raiders a wave, kinds:");
        foreach (var part in levels.GroupBy(static level => (int)(CampaignSave.LevelFraction(level) * 4.999f)).OrderBy(static part => part.Key))
            Console.WriteLine($"  {part.Key / 5f:0.0} {part.Average(static level => level.wavesCount):0.0} {part.Average(static level => level.bountyPerWave):0.0} "
                + $"{part.Average(static level => level.objectReferences.Count(static r => r.key == LevelObjectReference.LevelObjectKind.Enemy)):0.0} "
                + $"w {part.Average(static level => level.width):0.0} h {part.Average(static level => level.height):0.0}");
        campaign.Object.Destroy();

        void Tell(string what, Func<CampaignSave, float> count)
        {
            var counts = saves.ConvertAll(save => count(save));
            Console.WriteLine($"  {what,-30}{counts.Min(),8:0.#}{counts.Average(),8:0.#}{counts.Max(),8:0.#}");
        }
    }

    static float Overlaps(CampaignSave save)
    {
        var count = 0;
        var levels = save.levelStates;
        for (var i = 0; i < levels.Count; i++)
            for (var j = i + 1; j < levels.Count; j++)
                if ((levels[i].pos - levels[j].pos).Length() < 0.95f * (levels[i].innerRadius + levels[j].innerRadius)) count++;
        return count;
    }

    static float Crossings(CampaignSave save)
    {
        var levels = save.levelStates;
        var links = levels.SelectMany(static level => level.connections.Where(next => next > level.index).Select(next => (level.index, next))).ToList();
        var count = 0;
        for (var i = 0; i < links.Count; i++)
            for (var j = i + 1; j < links.Count; j++)
            {
                var ((a, b), (c, d)) = (links[i], links[j]);
                if (a != c && a != d && b != c && b != d && VectorUtility.SegmentsIntersect(levels[a].pos, levels[b].pos, levels[c].pos, levels[d].pos)) count++;
            }
        return count;
    }
}
