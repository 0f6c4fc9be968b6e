using Varnhold.Skerrywar;
using Varnhold.Skerrywar.TriFlow;

namespace Tests.Islands;

/// <summary>Whoever follows a field gets to its goal, wherever both are: that is what all ground is for.</summary>
public sealed class WalkingTests : NavMeshTest
{
    const float Stride = 0.03f;

    readonly Chance chance = new(7);

    [Theory]
    [InlineData(6, 2, 4)]
    [InlineData(8, 3, 1)]
    [InlineData(8, 3, 4)]
    [InlineData(11, 4, 6)]
    public void Everybody_arrives_on_an_island(int width, int height, int seed) =>
        Assert.Empty(Walk(IslandGround(new(width, height, width), seed), goals: 10, walkers: 40));

    [Fact]
    public void Everybody_arrives_where_ways_are_narrow_or_turn_back()
    {
        Assert.Empty(Walk(Ground(["########", "########", "###  ###", "########"]), goals: 20, walkers: 20));
        Assert.Empty(Walk(Ground(["#######", "      #", "#######", "#      ", "#######"], (x, z) => x * 0.3f), goals: 20, walkers: 20));

        // Two fields with a single triangle between them
        var passage = NewMesh();
        List<Vector3> corners =
            [new(0, 0, 0), new(0, 0, 1), new(1, 0, 1), new(1, 0, 0), new(1.6f, 0, 0.4f), new(1.8f, 0, 1.6f), new(2.4f, 0, 1)];
        Build(passage, corners, [0, 1, 2, 0, 2, 3, 3, 2, 4, 2, 5, 4, 4, 5, 6]);
        Assert.Empty(Walk(passage, goals: passage.vertexCount, walkers: 50));

        // A wall without any width between two fields: only at its end can one get around it.
        var mesh = NewMesh();
        List<Vector3> points =
            [new(0, 0, 0), new(0, 0, 2), new(1, 0, 2), new(1, 0, 0), new(1.02f, 0, 2), new(2, 0, 2), new(2, 0, 0), new(1, 0, -0.5f)];
        Build(mesh, points, [0, 1, 3, 1, 2, 3, 3, 4, 6, 4, 5, 6, 0, 3, 7, 3, 6, 7]);
        Assert.Empty(Walk(mesh, goals: mesh.vertexCount, walkers: 50));

        // Between walls, others have stood in the way for some seconds.
        Assert.Empty(Walk(Ground(["########"]), goals: 5, walkers: 10, blocked: 400));
    }

    /// <param name="blocked">For how many steps nobody gets on at first. He may lose as many again.</param>
    /// <returns>The walkers who got stuck, and where.</returns>
    List<string> Walk(NavigationMesh mesh, int goals, int walkers, int blocked = 0)
    {
        var stuck = new List<string>();
        for (var i = 0; i < goals; i++)
        {
            var goal = mesh.vertices[chance.Int(mesh.vertexCount)];
            var distances = new DistanceField(mesh, goal.index, "Goal");
            var flow = new TriFlowBuilder(mesh);
            flow.SetSources([new(new(null, goal.AsNavPos, dangerous: false, hittable: true, 0, 1))]);
            for (var pass = 0; pass < 100; pass++) flow.Build();
            for (var k = 0; k < walkers; k++)
            {
                var start = SomewhereOn(mesh);
                var most = (int)(4 * distances.SampleDistance(start) / Stride) + 50 + 2 * blocked;
                Follow(start, most, place => (distances.SampleDirection(place), distances.SampleDistance(place)));
                var (distance, direction, data) = (0f, Vector3.Zero, default(Data));    // kept from step to step, as raiders do
                Follow(start, most, place =>
                {
                    flow.field.Sample(place, ref distance, ref direction, ref data);
                    return (direction.Normalised(), distance);
                });
            }
        }
        return stuck;

        void Follow(NavPos place, int mostSteps, Func<NavPos, (Vector3 Direction, float Distance)> ask)
        {
            var (start, impasse) = (place, new Impasse());
            for (var step = 0; step < mostSteps; step++)
            {
                var (direction, distance) = ask(place);
                if (distance < 0.2f) return;
                impasse.Lead(place, ref direction, dt: 1 / 60f);
                if (step >= blocked) place.Move(direction * Stride);
                Assert.True(place.triangle!.ContainsPoint(Maths.Lerp(place.xz, place.triangle.centre.ToGround2D(), 0.01f)),
                    $"Off the ground at {place.position}");
            }
            stuck.Add($"From {start.position} one only gets to {place.position}, {ask(place).Distance} away, going {ask(place).Direction}");
        }
    }

    NavPos SomewhereOn(NavigationMesh mesh)
    {
        var triangle = mesh.triangles[chance.Int(mesh.triangleCount)];
        var corners = triangle.vertices;
        var side = Maths.Lerp(corners.first.position, corners.second.position, chance.Float());
        return new(triangle, Maths.Lerp(side, corners.third.position, chance.Float()));
    }
}
