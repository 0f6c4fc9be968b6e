using Engine;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Chapter;

namespace Bench;

/// <summary>
/// Finds maps for a player's first voyages: dotnet run -c Release --project bench -- maps. They are due anew when the rules for voyages
/// change.
/// </summary>
static class MapPicker
{
    /// <summary>Maps that are looked at for each difficulty.</summary>
    const int maps = 400;

    /// <summary>Steps from the start within which a map has to win its player.</summary>
    const int beginning = 8;

    /// <param name="folder">The folder of the game's content.</param>
    public static void Run(string folder)
    {
        GameLoop.Reset();
        UpgradeTables.Prepare();
        var (scene, bank) = (Scenes.Create("Maps"), new SeedBank());
        foreach (var difficulty in Enum.GetValues<CampaignDifficulty>())
        {
            if (difficulty is CampaignDifficulty.None or CampaignDifficulty.NormalMode) continue;
            var vault = new SeedBank.Vault($"{difficulty}");
            var campaign = VoyageMap.Build(new() { prefs = new(difficulty, skipTutorial: true, allowReplays: false) });
            scene.Add(campaign.Object);
            var found = Enumerable.Range((int)difficulty * 1000, maps).Select(seed => new SeedBank.Box(seed, Judge(campaign, seed)));
            vault.boxes.AddRange(found.OrderByDescending(static box => box.score).Take(vault.maxSize));
            bank.vaults.Add(vault);
            campaign.Object.Destroy();
            Console.WriteLine($"{vault.key}\n  {string.Join("\n  ", vault.boxes.Select(static box => box.text))}");
        }
        VoyageSeeds.Store(folder, bank);
    }

    /// <summary>Heroes who can join soon, things to be found, ways to choose from, and more than one season.</summary>
    static float Judge(Campaign campaign, int seed)
    {
        campaign.save = new() { seed = seed, prefs = campaign.save.prefs };
        for (var steps = CampaignCreation.Run(campaign); steps.MoveNext();) { }
        var levels = campaign.save.levelStates;
        var first = levels.FindAll(static level => level.stepsFromStart <= beginning);
        var score = first.Where(static level => level.heroId != 0).Sum(static level => 1.5f - level.stepsFromStart / (float)beginning);
        score += 0.4f * first.Count(static level => level.item is not null);
        score += (float)first.Average(level => level.connections.Count(next => next > level.index));
        score += 0.25f * first.Select(static level => level.sceneSetting).Distinct().Count();
        // A harbour is of most use half way
        return score - levels.Where(static level => level.checkpointState != CheckpointState.None)
            .Min(level => Math.Abs(0.5f - CampaignSave.LevelFraction(level)));
    }
}
