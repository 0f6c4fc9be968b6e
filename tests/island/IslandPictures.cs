using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>Whole islands for people to look at, without anything that lives on them.</summary>
public sealed class IslandPictures : Drawing.DrawingTest
{
    readonly List<string> errors = [];

    public IslandPictures() => Log.Written += Listen;

    public override void Dispose()
    {
        Log.Written -= Listen;
        base.Dispose();
        Assert.Empty(errors);   // such as a shader that doesn't compile
    }

    void Listen(LogKind kind, string message, string trace)
    {
        if (kind == LogKind.Error) errors.Add(message);
    }

    [Theory]
    [InlineData("morning", 3)]
    [InlineData("winter", 5)]
    [InlineData("dusk", 8)]
    public void An_island(string name, int seed)
    {
        var mood = name switch { "winter" => Mood.Winter, "dusk" => Mood.Dusk, _ => Mood.Morning };
        Look(mood, seed, 4.9f, new(0, 0.9f, 0), "island-" + name);
    }

    [Fact]
    public void Close_up() => Look(Mood.Morning, 3, 1.9f, new(0, 1.2f, 0), "island-closeup");

    void Look(Mood mood, int seed, float zoom, Vector3 at, string name)
    {
        Screen.Samples = 4;
        Screen.SetSize(1920, 1080);
        mood.Apply();
        Shader.Globals.Set("_FogReach", new Vector4(5.5f, 13, 0, 0));
        var island = new BuiltIsland(scene, new(8, 3, 8), seed);
        island.Enter();

        var mesh = new Mesh();
        mesh.AddQuad(new(new(-90, -0.105f, -90)), new(new(-90, -0.105f, 90)), new(new(90, -0.105f, 90)), new(new(90, -0.105f, -90)));
        scene.Add(new SceneObject("Sea", GameLayers.background.number) { new MeshRenderer(mesh, new Material(Shader.Named("sea"))) });
        scene.Add(new SceneObject("Mirror") { new SeaMirror { layers = ~GameLayers.background.mask } });
        var camera = new SceneObject("Camera") { new Camera { IsMain = true, Orthographic = true, OrthographicSize = zoom, Near = -100, Far = 100 } };
        camera.Transform.SetPose(at, Maths.Euler(WorldConstants.viewAngle, mood.FirstYaw, 0));
        scene.Add(camera);
        Frames(2);
        Artifacts.Save(Screen.Capture(), name);
        Screen.Samples = 0;
        Console.WriteLine($"{name}: {DrawStatistics.DrawCalls} draw calls");
    }
}
