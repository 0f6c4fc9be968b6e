using Varnhold.Skerrywar;

namespace Tests.Visuals;

/// <summary>Surfaces that are covered with bent tiles.</summary>
public sealed class SquareSystemTests : WorldTest
{
    static readonly Vector3[] sides =
        [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, -Vector3.UnitX, -Vector3.UnitY, -Vector3.UnitZ];

    /// <summary>A cube, each side of which has corners of its own.</summary>
    static Mesh Cube()
    {
        var cube = new Mesh();
        foreach (var side in sides)
        {
            Vector3 right = new(side.Y, side.Z, side.X), up = Vector3.Cross(side, right);
            cube.AddQuad(Corner(-1, -1), Corner(-1, 1), Corner(1, 1), Corner(1, -1));

            Vertex Corner(int x, int y) => new(side + right * x + up * y, (side + right * x + up * y).Normalised(), default);
        }
        return cube;
    }

    [Fact]
    public void A_cube_has_six_faces_around_eight_corners()
    {
        var graph = MeshGraphBuilder.BuildMeshGraph(Cube());

        Assert.Equal((6, 8), (graph.faces.Count, graph.vertices.Count));
        Assert.All(graph.faces, static face => Assert.Equal((4, 4), (face.links.Count, face.adjacent.Distinct().Count())));
        Assert.All(graph.vertices, static corner => Assert.Equal((3, 3), (corner.links.Count, corner.adjacent.Distinct().Count())));
        foreach (var face in graph.faces)
        {
            Assert.DoesNotContain(graph.faces.Find(other => Vector3.Dot(other.normal, face.normal) < -0.9f), face.adjacent);
            Assert.All(face.links, corner => Assert.Equal(1, corner.position.Length(), 4));
        }
    }

    [Fact]
    public void An_open_surface_is_refused()
    {
        var open = Cube();
        open.KeepIndices(30);
        Assert.Throws<ArgumentException>(() => MeshGraphBuilder.BuildMeshGraph(open));
    }

    /// <summary>Far from the world's middle, so that nothing may be lost on a way through it.</summary>
    [Fact]
    public void Tiles_reach_to_the_corners_of_their_faces_and_rise_outwards()
    {
        var mesh = new Mesh();
        Vector3[] places = [new(-0.5f, 0, 0.5f), new(0.5f, 0, 0.5f), new(0.5f, 0, -0.5f), new(-0.5f, 0.5f, -0.5f)];
        foreach (var place in places) mesh.Add(new(place, Vector3.UnitY, default));
        mesh.AddTriangle(0, 1, 2);
        var part = new SceneObject("Part") { new MeshRenderer(mesh) };
        part.Transform.LocalPosition = new(0.5f, 0, 0);
        foreach (ref var vertex in mesh.Vertices) vertex.Position -= part.Transform.LocalPosition;
        var ball = new SceneObject("Ball")
        {
            new MeshRenderer(Cube()), new GraphMesh(), new SquareSystem { tile = new("Tile") { part } },
        };
        ball.Transform.LocalPosition = new(300, 2000, 0);
        scene.Add(ball);
        GameLoop.Frame(0.1);

        var graph = ball.Get<GraphMesh>()!.graph;
        Assert.Equal(6, ball.Children.Count);
        foreach (var (tile, face) in ball.Children.Zip(graph.faces))
        {
            var bent = tile.GetBelow<MeshRenderer>()!;
            var corners = bent.Mesh!.Vertices.ToArray()
                .Select(vertex => ball.Transform.InverseTransformPoint(bent.Transform.TransformPoint(vertex.Position))).ToArray();
            for (var i = 0; i < 4; i++)
            {
                var rise = i == 3 ? 0.5f * graph.sideLength : 0;
                var expected = face.links[i].position * (1 + rise);
                Assert.True(Vector3.Distance(expected, corners[i]) < 0.01f, $"{corners[i]} is not at corner {i}");
            }
            var outwards = Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]);
            Assert.True(Vector3.Dot(outwards, face.normal) > 0, "A tile shows its back");
        }
    }
}
