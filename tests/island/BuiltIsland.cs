using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>An island from a seed with the voxels and modules that all others need, and those parts that a test is about.</summary>
sealed class BuiltIsland
{
    public readonly Island island;
    public readonly SavedWave wave;
    public readonly Campaign campaign;

    /// <param name="parts">The parts, in their order.</param>
    public BuiltIsland(Scene scene, Int3 size, int seed, params ReadOnlySpan<Component> parts)
    {
        var library = ModuleLibrary.AddTo(scene);
        var solver = new DominoSolver($"Island {seed}", size, 0, seed * 1000, 3, 7, [], library);
        foreach (var _ in solver.Setup()) { }
        for (var steps = solver.Solve(); steps.MoveNext();) { }
        wave = solver.result!;

        var level = new LevelNode { levelState = { width = (byte)size.x, height = (byte)size.y } };
        var (space, modules, painter) = (new VoxelSpace(), new ModuleContainer(), new Painter());
        island = new()
        {
            voxelSpace = space, moduleContainer = modules, painter = painter, size = size, levelNode = level, savedWave = wave,
        };
        campaign = new() { levels = [level], meshPool = new() };
        var root = new SceneObject("Island") { island, space, modules, painter };
        foreach (var part in parts) root.Add(part);
        var atlas = new PaintAtlas();
        scene.Add(new SceneObject("Campaign") { campaign, campaign.meshPool, atlas, new SceneObject("Level") { level, root } });

        Run(atlas.OnCampaignGeneration(campaign));
        foreach (var part in root.AllBelow<IIslandAwake>()) part.OnIslandAwake(island);
        foreach (var part in root.AllBelow<IIslandProcessor>()) Run(part.OnIslandProcess(island, wave));
    }

    /// <summary>Of the island's own parts: houses would miss the wind.</summary>
    public void Enter()
    {
        foreach (var part in Own<IIslandFirstEnter>()) Run(part.OnIslandFirstEnter(island));
        foreach (var part in Own<IIslandEnter>()) Run(part.OnIslandEnter(island));
    }

    public void Destroy()
    {
        foreach (var part in Own<IIslandDestroyEntered>()) part.OnIslandDestroyEntered(island);
        foreach (var part in Own<IIslandDestroy>()) part.OnIslandDestroy(island);
        island.Object.DestroyNow();
    }

    T[] Own<T>() => [.. island.Object.Components.OfType<T>()];

    static void Run(IEnumerator<GenInfo> steps)
    {
        while (steps.MoveNext()) { }
    }
}
