using Varnhold.Skerrywar;
using Varnhold.Skerrywar.TriFlow;

namespace Tests.Islands;

public sealed class NavigationMeshTests : NavMeshTest
{
    static readonly string[] ring = ["###", "# #", "###"];

    [Fact]
    public void Every_part_knows_its_neighbours()
    {
        var mesh = Ground(ring, (x, z) => x * 0.2f);
        Assert.Equal((16, 16, 32), (mesh.triangleCount, mesh.vertexCount, mesh.edgeCount));
        Assert.Equal(new Box(new(1.5f, 0.3f, 1.5f), new(1.5f, 0.3f, 1.5f)), mesh.bounds);
        Assert.Equal(16, mesh.edges.Count(edge => edge.IsWallBorder));   // the rim and the hole
        Assert.Equal(2 * mesh.edgeCount, mesh.halfEdges.Length);
        Assert.All(mesh.triangles, (triangle, i) =>
        {
            Assert.Equal(i, triangle.index);
            Assert.True(triangle.Normal.Y > 0);
            Assert.True(triangle.ContainsPoint(triangle.centre));
            Assert.Equal(triangle.centre.Y, triangle.HeightAt(triangle.centre), 1e-5);
            for (var k = 0; k < 3; k++)
            {
                var corner = triangle.vertices[k];
                Assert.Equal(1, triangle.Barycentric(corner.Position2D)[k], 1e-5);
                Assert.False(triangle.edges[k].vertices.Contains(corner));
                Assert.Equal(triangle.edges[k].isBorder, triangle.neighbours[k] is null);
                if (triangle.neighbours[k] is { } next) Assert.True(next.neighbours.Contains(triangle));
            }
        });
        Assert.All(mesh.vertices, (vertex, i) =>
        {
            Assert.Equal(i, vertex.index);
            Assert.Equal(1, vertex.halfEdges.Sum(halfEdge => halfEdge.weight), 1e-5);
            Assert.True(vertex.downhill.X < 0);
            Assert.All(vertex.triangles, (triangle, k) => Assert.Equal(triangle, vertex.halfEdges[k].Triangle));
        });
    }

    [Fact]
    public void What_points_away_from_the_rim_points_into_the_mesh()
    {
        var mesh = Ground(["####", "####", "####"]);
        foreach (var edge in mesh.edges.Where(edge => edge.isBorder))
            Assert.True(edge.triangles.first!.ContainsPoint(edge.midpoint + edge.inwardNormal * 0.1f));
        Assert.True(mesh.NearestVertex(new(0, 0, 1))!.wallNormal.Near(Vector3.UnitX));
        Assert.True(mesh.NearestVertex(new(4, 0, 3))!.BorderNormal.Near(new(-0.5f, 0, -0.5f)));
        Assert.True(mesh.NearestVertex(new(1, 0, 1))!.BorderNormal.Near(Vector3.Zero));
        Assert.Equal([0, 1, 1, 0], new[] { 0, 1, 3, 4 }.Select(x => mesh.NearestVertex(new(x, 0, 1))!.wallDistance));
        Assert.All(mesh.vertices, vertex => Assert.Equal(float.MaxValue, vertex.cliffDistance));
    }

    [Fact]
    public void An_edge_is_a_cliff_only_where_nothing_goes_on_behind_it()
    {
        // A wall in the west, ground that leads nowhere in the east, and nothing in the south and north
        var island = NewIsland();
        scene.Add(Block(new(-0.5f, 1, 1), new(0.9f, 3, 2)));
        scene.Add(Block(new(4, -0.5f, 1), new(1.9f, 1, 2)));
        var mesh = Ground(["###", "###"], island: island);
        Assert.Equal(6, mesh.edges.Count(edge => edge.isCliff));
        Assert.All(mesh.edges.Where(edge => edge.isBorder), edge => Assert.Equal(edge.midpoint.Z is 0 or 2, edge.isCliff));
        var corner = mesh.NearestVertex(Vector3.Zero)!;
        Assert.Equal((0.5f, 0.5f, 0, 0), (corner.cliffShare, corner.WallShare, corner.cliffDistance, corner.wallDistance));
        Assert.True(corner.cliffNormal.Near(new(0, 0, 0.5f)) && corner.wallNormal.Near(new(0.5f, 0, 0)));

        static SceneObject Block(Vector3 centre, Vector3 size)
        {
            var block = new SceneObject("Block", GameLayers.modules.number) { new BoxCollider { Size = size } };
            block.Transform.Position = centre;
            return block;
        }
    }

    [Fact]
    public void An_island_keeps_its_largest_region_from_low_to_high()
    {
        var thrownAway = new List<NavTriangle>();
        var mesh = NewMesh();
        mesh.unreachableTrianglesFound += thrownAway.AddRange;
        var (points, triangles) = Squares((0, 0), (5, 3), (6, 2), (7, 1), (20, 0), (21, 0));
        Build(mesh, points, triangles, NewIsland());
        Assert.Equal((6, 0.5f, 6), (mesh.triangleCount, mesh.reachableFraction, thrownAway.Count));
        Assert.Equal(mesh.triangles.OrderBy(triangle => triangle.centre.Y), mesh.triangles);
        Assert.All(mesh.vertices, vertex => Assert.InRange(vertex.position.X, 5, 8));

        var deck = NewMesh();
        Build(deck, points, triangles);
        Assert.Equal((12, 1), (deck.triangleCount, deck.reachableFraction));
    }

    /// <summary>Squares in a row, each sloping down to the height of the next.</summary>
    static (List<Vector3> Points, List<int> Triangles) Squares(params (float X, float Height)[] squares)
    {
        var points = new List<Vector3>();
        var triangles = new List<int>();
        foreach (var (x, height) in squares)
        {
            var first = points.Count;
            points.AddRange([new(x, height, 0), new(x, height, 1), new(x + 1, height - 1, 1), new(x + 1, height - 1, 0)]);
            triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        }
        return (points, triangles);
    }

    [Theory]
    [InlineData(0.009f, true)]
    [InlineData(0.015f, false)]
    public void Points_that_are_almost_the_same_are_one(float gap, bool isOne)
    {
        var mesh = NewMesh();
        // The corners lie around the borders of search cells.
        List<Vector3> points = [new(0, 0, 0), new(0, 0, 1), new(1, 0, 1), new(1 + gap, 0, 1), new(1 - gap / 2, 0, 0), new(-gap, 0, 0)];
        Build(mesh, points, [0, 1, 2, 5, 3, 4]);
        Assert.Equal(isOne ? 4 : 6, mesh.vertexCount);
        Assert.Equal(isOne, mesh.triangles[0].neighbours.Contains(mesh.triangles[1]));
    }

    [Fact]
    public void A_triangle_that_collapses_joins_its_neighbours()
    {
        var mesh = NewMesh();
        List<Vector3> points = [new(0, 0, 0), new(0, 0, 1), new(1, 0, 0), new(0.005f, 0, 1), new(1, 0, 1)];
        Build(mesh, points, [0, 1, 2, 1, 3, 2, 3, 4, 2]);
        Assert.Equal(2, mesh.triangleCount);
        Assert.Equal(mesh.triangles[1], mesh.triangles[0].neighbours[0]);
    }

    [Fact]
    public void What_cannot_be_walked_on_is_broken()
    {
        var cases = new (string Name, List<Vector3> Points, List<int> Triangles)[]
        {
            ("Nothing", [], []),
            ("Two pieces that touch in one corner",
                [new(0, 0, 0), new(0, 0, 1), new(1, 0, 1), new(2, 0, 2), new(2, 0, 1)], [0, 1, 2, 2, 3, 4]),
            ("More edges than can be numbered", [.. Enumerable.Range(0, 32802).Select(i => new Vector3(i / 2, 0, i % 2))],
                [.. Enumerable.Range(0, 32800).SelectMany(i => i % 2 == 0 ? new[] { i, i + 1, i + 2 } : [i, i + 2, i + 1])]),
        };
        foreach (var (name, points, triangles) in cases)
        {
            var mesh = NewMesh();
            Assert.True(Build(mesh, points, triangles).isBroken, name);
            Assert.Equal((false, 0), (mesh.isBuilt, mesh.vertexCount));
        }
    }

    [Fact]
    public void Points_around_a_vertex_follow_its_triangles()
    {
        var mesh = Ground(["##", "##"]);
        foreach (var vertex in mesh.vertices)
        {
            var last = 0;
            for (var turn = 0f; turn <= 1; turn += 0.05f)
            {
                var place = vertex.PointAround(turn, 1);
                Assert.True(vertex.HasTriangleOf(place));
                Assert.InRange(Vector3.Distance(place.position, vertex.position), 0.4f, 0.75f);
                var at = vertex.triangles.IndexOf(place.triangle!);
                if (turn is > 0 and < 1) Assert.InRange(at, last, last + 1);
                last = at;
            }
        }
    }

    [Fact]
    public void Straight_ways_end_at_the_rim()
    {
        var mesh = Ground(ring);
        Assert.True(On(mesh, 0.2f, 0.3f).TriCast(On(mesh, 2.9f, 0.7f)));
        Assert.False(On(mesh, 0.2f, 0.3f).TriCast(On(mesh, 2.9f, 2.7f)));
        Assert.False(NavPos.empty.TriCast(On(mesh, 1, 0)));
    }

    [Fact]
    public void A_finished_mesh_can_be_drawn()
    {
        var mesh = Ground(ring);
        var drawn = mesh.ToRenderMesh();
        Assert.Same(drawn, mesh.ToRenderMesh(drawn));
        Assert.Equal((16, 48), (drawn.VertexCount, drawn.IndexCount));
        Assert.Equal(mesh.bounds, drawn.Bounds);

        var renderer = new MeshRenderer();
        var shown = new TriFlowVisualizer();
        scene.Add(new SceneObject("Shown") { renderer, shown });
        var island = new Island { navigationManager = new() { navigationMesh = mesh } };
        for (var steps = shown.OnIslandProcess(island, null!); steps.MoveNext();) { }
        Assert.Equal(16, renderer.Mesh!.VertexCount);
    }

    [Fact]
    public void Nobody_stands_on_a_destroyed_mesh()
    {
        var mesh = Ground(ring);
        var place = On(mesh, 0.5f, 0.5f);
        mesh.Object.Destroy();
        Frames();
        Assert.Null(place.mesh);
        Assert.False(place.hasIsland);
        Assert.Equal(0, mesh.vertexCount);
    }
}
