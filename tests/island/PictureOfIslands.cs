using Tests.Engine.Drawing;
using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Islands;

/// <summary>Two dozen islands, for the eye: is each of them a place worth defending?</summary>
[Trait("Category", "Pictures")]
public sealed class PictureOfIslands : DrawingTest
{
    const int columns = 6, rows = 4;
    static readonly Material sea = new(Shader.Named("lit"), "Sea");
    const float width = 11.5f, height = 8;

    [Fact]
    public void Are_worth_a_look()
    {
        Screen.SetSize(columns * 400, rows * 280);
        Screen.Samples = 4;
        Daylight.Shine(SceneSettings.springMorning);
        var library = ModuleLibrary.AddTo(scene);
        var view = Maths.Euler(30, 35, 0);
        var right = Vector3.Transform(Vector3.UnitX, view);
        var ahead = Vector3.Cross(right, Vector3.UnitY) * 2;   // level ground looks half as deep as it is
        var camera = new SceneObject("Camera")
        {
            new Camera
            {
                Orthographic = true, OrthographicSize = rows * height / 2, Near = -100, Far = 100, Background = Colour.Hex("3a6a78"),
            },
        };
        camera.Transform.SetPose(new(0, 0.8f, 0), view);
        scene.Add(camera);
        foreach (var material in (Material[])[IslandMaterials.land, sea, IslandMaterials.house])
            material.Set("_FogReach", new Vector2(200, 300));

        for (var i = 0; i < columns * rows; i++)
        {
            var solver = new DominoSolver("Island", new(8, 3, 8), 0, i * 1000, 3, 7, [], library);
            foreach (var _ in solver.Setup()) { }
            for (var steps = solver.Solve(); steps.MoveNext();) { }
            var island = new SceneObject("Island " + i);
            island.Transform.LocalPosition = right * (i % columns - (columns - 1) / 2f) * width
                - ahead * (i / columns - (rows - 1) / 2f) * height;
            scene.Add(island);
            foreach (var part in Merge(solver.result!)) island.Add(new SceneObject("Part") { part });
            for (var steps = solver.result!.Place(island.Transform); steps.MoveNext();) { }   // brings the houses
        }
        Frames(2);
        Artifacts.Save(Screen.Capture(), "islands");
        Screen.Samples = 0;
        Assert.InRange(DrawStatistics.DrawCalls, columns * rows, columns * rows * 20);
    }

    static IEnumerable<MeshRenderer> Merge(SavedWave island)
    {
        foreach (var material in (Material[])[IslandMaterials.land, IslandMaterials.water])
        {
            var merged = new Mesh();
            foreach (var domino in island.dominos)
            {
                var first = merged.VertexCount;
                foreach (var renderer in domino.orientedModule.module.meshes)
                    if (renderer.Material == material)
                        merged.Append(renderer.Mesh!,
                            domino.orientedModule.settings.matrix * Matrix4x4.CreateTranslation(domino.offset) * island.module2World);
                foreach (ref var vertex in merged.Vertices[first..])
                    vertex.Colour = Higher(vertex.Colour, MathF.Floor(vertex.Position.Y + 0.05f));
            }
            yield return new(merged, material == IslandMaterials.water ? sea : material);
        }
    }

    /// <summary>Each storey is lighter than the one below.</summary>
    static Colour32 Higher(Colour32 colour, float storey)
    {
        var light = 0.85f + 0.12f * Math.Max(storey, 0);
        return new(Lit(colour.R), Lit(colour.G), Lit(colour.B), colour.A);

        byte Lit(byte channel) => (byte)Math.Min(channel * light, 255);
    }
}
