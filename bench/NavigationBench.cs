using System.Numerics;
using BenchmarkDotNet.Attributes;
using Engine;
using Varnhold;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.TriFlow;

namespace Bench;

/// <summary>The ground of an island of 8 x 3 x 8 cells: once a battle, once a frame, and once a soldier and frame.</summary>
[MemoryDiagnoser]
public class NavigationBench
{
    const int people = 100;

    readonly NavigationManager manager = new() { navigationMesh = new() };
    readonly TriFlowSource[] sources = new TriFlowSource[people];
    readonly Vector3[] steps = new Vector3[people];
    Island island = null!;
    SavedWave wave = null!;
    TriFlowBuilder flow = null!;
    DistanceField distances = null!;
    int turn;

    [GlobalSetup]
    public void Build()
    {
        GameLoop.Reset();
        var scene = Scenes.Create("Bench");
        var layout = new DominoSolver("Bench", new(8, 3, 8), 0, 5000, 3, 7, [], ModuleLibrary.AddTo(scene));
        foreach (var _ in layout.Setup()) { }
        for (var attempts = layout.Solve(); attempts.MoveNext();) { }
        wave = layout.result!;

        var space = new VoxelSpace();
        var pool = new MeshPool();
        var level = new LevelNode();
        island = new() { voxelSpace = space, navigationManager = manager, size = layout.size, levelNode = level };
        scene.Add(new SceneObject("Campaign")
        {
            new Campaign { levels = [level], meshPool = pool }, pool, level,
            new SceneObject("Island", GameLayers.modules.number)
            {
                island, space, new IslandMeshColliders(), manager, manager.navigationMesh,
            },
        });
        foreach (var part in island.AllBelow<IIslandAwake>()) part.OnIslandAwake(island);
        foreach (var part in island.AllBelow<IIslandProcessor>()) Run(part.OnIslandProcess(island, wave));

        var mesh = manager.navigationMesh;
        var chance = new Chance(1);
        for (var i = 0; i < people; i++)
        {
            sources[i] = new(new(null, mesh.triangles[chance.Int(mesh.triangleCount)].CentrePos, dangerous: false, hittable: true, 0, 1));
            steps[i] = chance.OnUnitCircle().FromGround2D() * 0.02f;
        }
        flow = new(mesh);
        flow.SetSources([.. sources]);
        for (var i = 0; i < 100; i++) flow.Build();
        distances = new(mesh, 0, "Bench");
    }

    static void Run(IEnumerator<GenInfo> steps)
    {
        while (steps.MoveNext()) { }
    }

    [Benchmark]
    public void BuildTheMesh()
    {
        manager.navigationMesh = new();
        Run(manager.OnIslandProcess(island, wave));
    }

    [Benchmark]
    public void OnePassOfAFlowFieldWith100Sources() => flow.Build();

    [Benchmark]
    public DistanceField OneDistanceField() => new(flow.field.navMesh, 0, "Bench");

    /// <summary>Moves a soldier by a step of one frame, there and back.</summary>
    [Benchmark]
    public bool OneMove()
    {
        turn = (turn + 1) % (2 * people);
        return sources[turn / 2].navPos.Move(turn % 2 == 0 ? steps[turn / 2] : -steps[turn / 2]);
    }

    [Benchmark]
    public float AskBothFields()
    {
        turn = (turn + 1) % people;
        float distance = 0;
        Vector3 direction = default;
        Data data = default;
        ref var place = ref sources[turn].navPos;
        flow.field.Sample(place, ref distance, ref direction, ref data);
        distances.Sample(place, out _, out var way);
        return distance + way;
    }
}
