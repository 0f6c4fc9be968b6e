using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>An island from a seed with its land alone, taken through its steps at once.</summary>
sealed class BuiltIsland
{
    public readonly Island island;
    public readonly SavedWave wave;

    /// <param name="parts">Parts of the island, in their order. None: all of the land.</param>
    public BuiltIsland(Scene scene, Int3 size, int seed, params ReadOnlySpan<Component> parts)
    {
        var library = ModuleLibrary.AddTo(scene);
        var solver = new DominoSolver($"Island {seed}", size, 0, seed * 1000, 3, 7, [], library);
        foreach (var _ in solver.Setup()) { }
        for (var steps = solver.Solve(); steps.MoveNext();) { }
        wave = solver.result!;

        var space = new VoxelSpace();
        var modules = new ModuleContainer();
        island = new() { voxelSpace = space, moduleContainer = modules, size = size };
        var root = new SceneObject("Island") { island, space, modules };
        foreach (var part in parts.IsEmpty ? [new MeshMerger(), new AoBaker(), new CliffColorizer(), new LandBaker()] : parts) root.Add(part);

        var level = new LevelNode();
        level.levelState.index = 0;   // light rock
        island.levelNode = level;
        island.savedWave = wave;
        var pool = new MeshPool();
        scene.Add(new SceneObject("Campaign") { new Campaign { levels = [level], meshPool = pool }, pool, new SceneObject("Level") { level, root } });
        foreach (var part in root.AllBelow<IIslandAwake>()) part.OnIslandAwake(island);
        foreach (var part in root.AllBelow<IIslandProcessor>()) Run(part, part.OnIslandProcess(island, wave));
        Run(modules, wave.Place(modules.Transform));
    }

    public void Enter()
    {
        foreach (var part in island.Object.AllBelow<IIslandFirstEnter>()) Run(part, part.OnIslandFirstEnter(island));
        foreach (var part in island.Object.AllBelow<IIslandEnter>()) Run(part, part.OnIslandEnter(island));
    }

    public readonly List<(string part, double milliseconds, int steps, double worst)> times = [];

    void Run(object part, IEnumerator<GenInfo> steps)
    {
        var (count, worst, all) = (0, 0.0, 0.0);
        while (true)
        {
            var start = System.Diagnostics.Stopwatch.GetTimestamp();
            var more = steps.MoveNext();
            var time = System.Diagnostics.Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            all += time;
            worst = Math.Max(worst, time);
            if (!more) break;
            count++;
        }
        times.Add((part.GetType().Name, all, count, worst));
    }
}
