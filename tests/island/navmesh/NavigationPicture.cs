using Varnhold;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.TriFlow;

namespace Tests.Islands;

/// <summary>The ground that soldiers walk on, drawn over the land, with the ways to one of them.</summary>
[Trait("Category", "Pictures")]
public sealed class NavigationPicture : Engine.Drawing.DrawingTest
{
    static readonly Colour inner = Colour.Black.WithAlpha(0.3f), cliff = Colour.Hex("d0362c"),
        shore = Colour.Hex("2f6fd0"), wall = Colour.Hex("e0a020"), way = Colour.White;

    [Fact]
    public void Ground_and_ways()
    {
        Screen.Samples = 4;
        Screen.SetSize(1920, 1080);
        Daylight.Shine(SceneSettings.springMorning);
        Shader.Globals.Set("_FogReach", new Vector4(5.5f, 13, 0, 0));
        var island = IslandTemplate.Build();
        var level = new LevelNode { difficultySettings = new() };
        scene.Add(new SceneObject("Campaign")
        {
            new Campaign { meshPool = new(), levels = [level] }, new SceneObject("Level") { level, island.Object },
        });
        var layout = new DominoSolver("Island", new(8, 3, 8), 0, 5000, 3, 7, [], ModuleLibrary.AddTo(scene));
        foreach (var _ in layout.Setup()) { }
        Go(layout.Solve());
        Go(island.Process(level, layout));
        level.levelState.houses = [.. island.village.houses.Select(house => house.record)];
        island.Object.Active = true;
        Go(island.Enter());
        var camera = new SceneObject("Camera")
        {
            new Camera { IsMain = true, Orthographic = true, OrthographicSize = 4.4f, Near = -100, Far = 100 },
        };
        camera.Transform.SetPose(new(0, 0.9f, 0), Maths.Euler(50, 45, 0));
        scene.Add(camera);
        Frames();

        DebugLines.Visible = true;
        var mesh = island.navigationMesh;
        foreach (var edge in mesh.edges)
            DebugLines.Draw(edge.VertexA.position, edge.VertexB.position,
                !edge.isBorder ? inner : edge.IsSubmergedCliff ? shore : edge.isCliff ? cliff : wall);
        var builder = new TriFlowBuilder(mesh);
        var goal = new NavPos(mesh.triangles[^1]);
        builder.SetSources([new(new(null, goal, dangerous: false, hittable: true, 0, 1))]);
        for (var pass = 0; pass < 100; pass++) builder.Build();
        foreach (var triangle in mesh.triangles)
            if (triangle.Area > 0.03f) Arrow(triangle.centre, builder.field.GetDirection(triangle.CentrePos).Normalised() * 0.16f);
        Frames();
        DebugLines.Visible = false;
        Artifacts.Save(Screen.Capture(), "island-navigation");
        Screen.Samples = 0;

        static void Go(IEnumerator<GenInfo> steps)
        {
            while (steps.MoveNext()) Assert.False(steps.Current.isBroken, steps.Current.text);
        }

        static void Arrow(Vector3 at, Vector3 along)
        {
            at.Y += 0.02f;
            var tip = at + along / 2;
            var aside = Vector3.Cross(along, Vector3.UnitY) * 0.25f;
            DebugLines.Draw(at - along / 2, tip, way);
            DebugLines.Draw(tip, tip - along * 0.4f + aside, way);
            DebugLines.Draw(tip, tip - along * 0.4f - aside, way);
        }
    }
}
