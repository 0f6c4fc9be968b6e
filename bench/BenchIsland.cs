using Engine;
using Varnhold;
using Varnhold.Skerrywar;

namespace Bench;

/// <summary>An island of 8 x 3 x 8 cells with all its parts, entered and ready for a battle.</summary>
static class BenchIsland
{
    public static Island Build(Scene scene, int seed)
    {
        var layout = new DominoSolver("Bench", new(8, 3, 8), 0, seed, 3, 7, [], ModuleLibrary.AddTo(scene));
        foreach (var _ in layout.Setup()) { }
        for (var steps = layout.Solve(); steps.MoveNext();) { }
        var island = IslandTemplate.Build();
        var level = new LevelNode
        {
            difficultySettings = new(), levelState = { Grasses = Forests.Meadow, Forestes = Forests.Wild, width = 8, height = 3 },
        };
        var campaign = new Campaign { levels = [level], meshPool = new() };
        scene.Add(new SceneObject("Menus") { new Qel.UISystem.UIManager() });    // or the battle's input seeks it in each frame
        scene.Add(new SceneObject("Campaign")
        {
            campaign, campaign.meshPool, new SceneObject("Level") { level, island.Object }, HeroFigures.Studio(),
        });
        for (var steps = island.Process(level, layout); steps.MoveNext();) { }
        level.levelState.houses = [.. island.village.houses.Select(static house => house.record)];
        island.Object.Active = true;
        for (var steps = island.Enter(); steps.MoveNext();) { }
        return island;
    }
}
