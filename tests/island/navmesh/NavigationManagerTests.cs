using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class NavigationManagerTests : NavMeshTest
{
    [Theory]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(8)]
    public void Soldiers_can_walk_on_the_land_and_nowhere_else(int seed)
    {
        var mesh = new NavigationMesh();
        var manager = new NavigationManager { navigationMesh = mesh };
        var built = new BuiltIsland(scene, new(8, 3, 8), seed, mesh, manager);
        Assert.True(mesh.triangleCount > 100);
        Assert.InRange(mesh.reachableFraction, 0.5f, 1);
        Assert.All(mesh.triangles, triangle => Assert.True(triangle.Normal.Y > 0.3f));
        Assert.All(mesh.vertices, vertex => Assert.InRange(vertex.position.Y, 0.027f + NavigationMesh.VertexDrop - 0.001f, 3));
        Assert.All(mesh.vertices, vertex => Assert.InRange(Math.Max(Math.Abs(vertex.position.X), Math.Abs(vertex.position.Z)), 0, 4.1f));
        Assert.Contains(mesh.vertices, vertex => vertex.position.Y > 0.8f);
        Assert.DoesNotContain(manager.unreachableTriangles, triangle => mesh.triangles.Contains(triangle));

        // People can stand on the cells of houses too, where the ground goes on below them.
        foreach (var domino in built.wave.dominos.Where(domino => domino.placement.house))
            Assert.InRange(Vector3.Distance(mesh.NearestVertex(domino.offset + built.wave.moduleOffset)!.position,
                domino.offset + built.wave.moduleOffset), 0, 1.2f);
    }

    [Fact]
    public void A_layout_whose_ground_falls_to_pieces_is_not_valid()
    {
        var (whole, torn) = (Score(["####", "####"]), Score(["## ##", "     ", "## ##", "     ", "## ##"]));
        Assert.True(whole.valid && !torn.valid && whole.score > torn.score, $"{whole}, {torn}");
        Assert.Equal(10, whole.score, 1e-3f);
        Assert.Contains("Reach ratio too low: ", Assert.Single(complaints));

        (float score, bool valid) Score(string[] map)
        {
            var manager = new NavigationManager { navigationMesh = Ground(map, island: NewIsland()) };
            var result = (score: 0f, valid: true);
            manager.ScoreReachability(ref result.score, ref result.valid);
            return result;
        }
    }
}
