using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class DistanceFieldTests : NavMeshTest
{
    [Fact]
    public void It_measures_the_shortest_ways_to_the_nearest_seed()
    {
        var mesh = Ground(["####", "####", "####", "####"]);
        int[] seeds = [mesh.NearestVertex(Vector3.Zero)!.index, mesh.NearestVertex(new(4, 0, 3))!.index];
        var field = new DistanceField(mesh, seeds, "Two seeds");

        // The same distances by brute force: every way gets shorter until none does any more.
        var expected = mesh.vertices.Select(vertex => seeds.Contains(vertex.index) ? 0 : float.PositiveInfinity).ToArray();
        for (var round = 0; round < mesh.vertexCount; round++)
            foreach (var h in mesh.halfEdges)
                expected[h.Destination.index] = Math.Min(expected[h.Destination.index],
                    expected[h.Origin.index] + h.edge.length * (h.edge.isBorder ? 1.2f : 1));
        Assert.All(mesh.vertices, vertex => Assert.Equal(expected[vertex.index], field.GetDistance(vertex), 1e-4));
        Assert.Equal(Vector3.Zero, field.GetDirection(mesh.vertices[seeds[0]]));
        Assert.All(mesh.vertices, vertex => Assert.InRange(field.GetDirection(vertex).Length(), 0, 1.0001f));
        Assert.Equal("Two seeds", field.ToString());
    }

    [Fact]
    public void Places_lie_between_their_corners()
    {
        var mesh = Ground(["###"]);
        var seed = mesh.NearestVertex(Vector3.Zero)!;
        var field = new DistanceField(mesh, seed.index, "");
        foreach (var vertex in mesh.vertices) Assert.Equal(field.GetDistance(vertex), field.SampleDistance(vertex.AsNavPos), 1e-5);
        var triangle = mesh.triangles[3];
        var middle = On(mesh,
            (triangle.vertices.first.position.X + triangle.vertices.second.position.X + triangle.vertices.third.position.X) / 3,
            (triangle.vertices.first.position.Z + triangle.vertices.second.position.Z + triangle.vertices.third.position.Z) / 3);
        Assert.Equal(new[] { 0, 1, 2 }.Average(k => field.GetDistance(triangle.vertices[k])), field.SampleDistance(middle), 1e-5);
    }

    [Fact]
    public void Where_no_way_leads_it_leads_nowhere()
    {
        var mesh = Ground(["## ##"]);
        var field = new DistanceField(mesh, mesh.NearestVertex(Vector3.Zero)!.index, "");
        field.Sample(On(mesh, 4.5f, 0.5f), out var direction, out var distance);
        Assert.Equal((Vector3.Zero, float.PositiveInfinity), (direction, distance));
        Assert.Equal(float.PositiveInfinity, field.SampleDistance(mesh.NearestVertex(new(3, 0, 0))!.AsNavPos));

        var elsewhere = On(Ground(["##"]), 0.5f, 0.5f);
        field.Sample(elsewhere, out direction, out distance);
        Assert.Equal((Vector3.Zero, 100), (direction, distance));
        Assert.Equal(100, field.SampleDistance(NavPos.empty));

        mesh.Object.Destroy();
        Assert.Equal(100, field.SampleDistance(On(Ground(["##"]), 0.5f, 0.5f)));
    }
}
