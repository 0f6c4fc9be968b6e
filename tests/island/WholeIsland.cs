using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>An island from a seed as the game has it, with all its parts.</summary>
static class WholeIsland
{
    /// <param name="year">The time of year.</param>
    public static Island Build(Scene scene, int seed, float year = 0.25f, int width = 8)
    {
        var solver = new DominoSolver($"Island {seed}", new(width, 3, width), 0, seed * 1000, 3, 7, [], ModuleLibrary.AddTo(scene));
        foreach (var _ in solver.Setup()) { }
        for (var steps = solver.Solve(); steps.MoveNext();) { }
        var island = IslandTemplate.Build();
        var level = new LevelNode { difficultySettings = new(), levelState = new() { Grasses = Forests.Meadow, Forestes = Forests.Wild } };
        var campaign = new SceneObject("Campaign")
        {
            new Campaign { meshPool = new(), levels = [level] }, new SceneObject("Level") { level, island.Object },
        };
        campaign.Get<Campaign>()!.save.year2 = year;
        scene.Add(campaign);
        scene.Add(HeroFigures.Studio());
        for (var steps = island.Process(level, solver); steps.MoveNext();) Assert.False(steps.Current.isBroken, steps.Current.text);
        level.levelState.houses = [.. island.village.houses.Select(static house => house.record)];
        island.Object.Active = true;
        return island;
    }

    public static void Run(IEnumerator<GenInfo> steps)
    {
        while (steps.MoveNext()) { }
    }
}
