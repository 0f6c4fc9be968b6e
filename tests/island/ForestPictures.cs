using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>Whole islands with their houses and forests, for people to look at.</summary>
public sealed class ForestPictures : Drawing.DrawingTest
{
    readonly List<string> errors = [];

    public ForestPictures() => Log.Written += Listen;

    public override void Dispose()
    {
        Log.Written -= Listen;
        base.Dispose();
        Assert.Empty(errors);
    }

    void Listen(LogKind kind, string message, string trace)
    {
        if (kind == LogKind.Error) errors.Add(message);
    }

    [Theory]
    [InlineData("morning", 3, 4.9f)]
    [InlineData("winter", 5, 4.9f)]
    [InlineData("dusk", 8, 4.9f)]
    [InlineData("morning", 8, 2f)]
    public void An_island(string name, int seed, float zoom)
    {
        Screen.Samples = 4;
        Screen.SetSize(1920, 1080);
        var mood = name switch { "winter" => Mood.Winter, "dusk" => Mood.Dusk, _ => Mood.Morning };
        mood.Apply();
        var library = ModuleLibrary.AddTo(scene);
        var solver = new DominoSolver($"Island {seed}", new(8, 3, 8), 0, seed * 1000, 3, 7, [], library);
        foreach (var _ in solver.Setup()) { }
        for (var steps = solver.Solve(); steps.MoveNext();) { }
        var island = IslandTemplate.Build();
        var level = new LevelNode { difficultySettings = new() };
        level.levelState.Grasses = Forests.Meadow;
        level.levelState.Forestes = Forests.Wild;
        scene.Add(new SceneObject("Campaign") { new Campaign { meshPool = new(), levels = [level] }, new SceneObject("Level") { level, island.Object } });
        for (var steps = island.Process(level, solver); steps.MoveNext();) Assert.False(steps.Current.isBroken, steps.Current.text);
        level.levelState.houses = [.. island.village.houses.Select(h => new HouseState(h))];
        island.Object.Active = true;
        for (var steps = island.Enter(); steps.MoveNext();) { }
        Shader.Globals.Set("_FogReach", new Vector4(5.5f, 13, 0, 0));

        var mesh = new Mesh();
        mesh.AddQuad(new(new(-90, -0.105f, -90)), new(new(-90, -0.105f, 90)), new(new(90, -0.105f, 90)), new(new(90, -0.105f, -90)));
        scene.Add(new SceneObject("Sea", GameLayers.background.number) { new MeshRenderer(mesh, new Material(Shader.Named("sea"))) });
        scene.Add(new SceneObject("Mirror") { new SeaMirror { layers = ~GameLayers.background.mask } });
        var camera = new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, OrthographicSize = zoom, Near = -100, Far = 100 } };
        camera.Transform.SetPose(new(0, 0.9f, 0), Maths.Euler(WorldConstants.viewAngle, mood.FirstYaw, 0));
        scene.Add(camera);
        Frames(2);
        if (zoom < 3)
        {
            var houses = island.village.houses;
            var torch = new Torch();
            for (var i = 0; i < 4; i++) houses[0].TorchLanded(torch);
            houses[0].arsonists.Add(new Arsonist());
            for (var i = 0; i < 4; i++) houses[2].TorchLanded(torch);
            houses[2].TorchThrown(torch);
            houses[2].TorchLanded(torch);
            Screen.SetSize(64, 36);
            Frames(40, 0.1);
            Screen.SetSize(1920, 1080);
            Frames(2);
            Console.WriteLine($"{houses[0].fire} {houses[0].IsStanding} {houses[2].IsCollapsed} left {island.village.housesLeft}");
        }
        Artifacts.Save(Screen.Capture(), $"forest-{name}-{seed}");
        Screen.Samples = 0;
        foreach (var merger in island.Object.AllBelow<SpriteMergerObject>()) Console.WriteLine($"{merger.Name} {merger.mesh.VertexCount / 4}");
    }
}
