using Varnhold.Skerrywar;

namespace Tests.Islands;

public sealed class NavPosTests : NavMeshTest
{
    /// <summary>Two fields with a narrow passage between them, and a corner to go around.</summary>
    static readonly string[] map =
    [
        "#####  ",
        "##  #  ",
        "##  ###",
    ];

    [Theory]
    [InlineData(0.2f, 0.3f, 1.7f, 2.8f, 1.7f, 2.8f, true)]    // across several triangles
    [InlineData(0.2f, 0.3f, 0.3f, 0.3f, 0.3f, 0.3f, true)]    // within one
    [InlineData(1, 1, 1, 2, 1, 2, true)]                      // from corner to corner
    [InlineData(1.5f, 0.5f, 2.5f, 0.5f, 2, 0.5f, false)]      // into the gap
    [InlineData(0.5f, 0.5f, -3, 0.5f, 0, 0.5f, false)]        // off the rim
    [InlineData(0.5f, 0.5f, -1, -1, 0, 0, false)]             // off a corner
    [InlineData(1.9f, 1.9f, 2.2f, 2.1f, 2.2f, 2.1f, true)]    // around a corner
    [InlineData(0.5f, 0.5f, -0.1f, 1.5f, 0, 1.5f, false)]     // along the rim
    public void A_move_ends_where_the_ground_does(float fromX, float fromZ, float toX, float toZ, float endX, float endZ, bool arrives)
    {
        var mesh = Ground(map, (x, z) => x + z);
        var place = On(mesh, fromX, fromZ);
        Assert.Equal(arrives, place.SetPosition(new(toX, 9, toZ), out var hitEdge));
        Assert.True(place.position.Near(new(endX, endX + endZ, endZ)), place.position.ToString());
        Assert.Equal(!arrives, hitEdge is { isBorder: true });
        Assert.True(place.triangle!.ContainsPoint(Maths.Lerp(place.xz, place.triangle.centre.ToGround2D(), 0.001f)));

        // It can always go back to where the ground is.
        Assert.True(place.SetPosition(new(endX, 0, endZ)));
    }

    [Fact]
    public void The_cliff_beside_a_corner_is_what_stops_a_move_off_it()
    {
        var mesh = Ground(["#"], island: NewIsland());
        foreach (var (x, z) in new[] { (-1, -1), (-1, 2), (2, -1), (2, 2) })
        {
            var place = On(mesh, 0.5f, 0.4f);
            Assert.False(place.SetPosition(new(x, 0, z), out var hitEdge));
            Assert.True(hitEdge!.isCliff);
        }
    }

    /// <summary>The ramp rises along z up to a terrace, which also lies beside it.</summary>
    [Fact]
    public void A_step_does_not_lead_over_the_side_of_a_ramp()
    {
        var mesh = NewMesh();
        var (points, triangles) = (new List<Vector3>(), new List<int>());
        foreach (var (x, z, foot) in ((int, int, int)[])[(0, 0, 0), (0, 1, 1), (1, 0, 1), (1, 1, 1)])
        {
            triangles.AddRange([points.Count, points.Count + 1, points.Count + 2, points.Count, points.Count + 2, points.Count + 3]);
            points.AddRange([new(x, foot, z), new(x, 1, z + 1), new(x + 1, 1, z + 1), new(x + 1, foot, z)]);
        }
        Assert.False(Build(mesh, points, triangles).isBroken);
        var place = On(mesh, 0.98f, 0.5f);
        place.StepTo(new(1.02f, 0, 0.53f), out var side);
        Assert.True(place.xz.Near(new(1, 0.53f)) && side is { isBorder: true }, place.position.ToString());
        for (var i = 0; i < 20; i++) place.StepTo(place.position + new Vector3(0.02f, 0, 0.03f), out _);
        Assert.True(place.xz.X > 1, place.position.ToString());    // from its upper end on
    }

    [Fact]
    public void What_makes_no_sense_leaves_it_where_it_is()
    {
        var place = On(Ground(map), 0.5f, 0.5f);
        var before = place;
        Assert.False(place.SetPosition(new(float.NaN, 0, 0)));
        Assert.False(place.SetPosition(new(0, 0, float.PositiveInfinity)));
        Assert.Equal(before, place);

        var point = place.position;
        place.Clear();
        Assert.True(place.isEmpty);
        Assert.False(place.SetPosition(point));
        Assert.False(place.isValid);
        Assert.NotEqual(before, place);
        Assert.Equal(Vector3.Zero, place.velocity);
    }

    [Fact]
    public void A_moved_place_forgets_what_it_knew_and_a_copy_keeps_it()
    {
        var mesh = Ground(["##"], (x, z) => x);
        var place = On(mesh, 0.25f, 0.5f);
        Assert.Equal(0.25f, place.position.Y, 1e-5);
        var copy = place;
        Assert.True(place.Move(new(1.5f, 0, 0)));
        Assert.Equal(1.75f, place.position.Y, 1e-5);
        Assert.Equal(0.25f, copy.position.Y, 1e-5);
        Assert.Equal(1, place.weights.X + place.weights.Y + place.weights.Z, 1e-5);
        Assert.Equal(copy + new Vector3(1.5f, 0, 0), place);
        Assert.Equal((copy + new Vector3(1.5f, 0, 0)).GetHashCode(), place.GetHashCode());
    }

    [Fact]
    public void On_a_turned_and_moving_deck_points_are_those_of_the_deck()
    {
        var mesh = Ground(["###"]);
        mesh.Transform.SetPose(new(10, 2, 0), Maths.Euler(0, 90, 0));
        var place = On(mesh, 0.5f, 0.5f);
        Assert.True(place.worldPosition.IsWithin(new(10.5f, 2, -0.5f), 1e-4f));

        // It rides along.
        mesh.velocity = new(0, 0, 3);
        mesh.Transform.Position += mesh.velocity;
        Assert.True(place.worldPosition.IsWithin(new(10.5f, 2, 2.5f), 1e-4f));
        Assert.Equal(mesh.velocity, place.velocity);

        place.worldPosition = new(10.5f, 7, 0.5f);
        Assert.True(place.position.IsWithin(new(2.5f, 0, 0.5f), 1e-4f));
        Assert.Equal(new NavPos(mesh, new(10.5f, 2, 0.5f), isWorldPoint: true, heightWeight: 1), place);
    }

    [Fact]
    public void It_says_how_near_the_rim_is()
    {
        var mesh = Ground(["####", "####", "####", "####"], island: NewIsland());
        var place = On(mesh, 0, 2);
        Assert.Equal((1, 0, 0, 1), (place.cliff, place.wall, place.cliffDistance, place.borderWeight));
        Assert.True(place.cliffVector.Near(Vector3.UnitX) && place.edgeVector.Near(Vector3.UnitX) && place.normal.Near(Vector3.UnitY));
        place.SetPosition(new(0.5f, 0, 2));
        Assert.Equal((0.5f, 0.5f), (place.cliff, place.cliffDistance));
        place.SetPosition(new(1.9f, 0, 2.1f));
        Assert.Equal(new(2, 0, 2), place.nearestVertex.position);
    }

    [Fact]
    public void It_can_be_drawn_onto_some_triangles()
    {
        var mesh = Ground(["#####"]);
        var place = On(mesh, 0.5f, 0.5f);
        var allowed = mesh.triangles.Where(triangle => triangle.centre.X > 2).ToHashSet();
        place.ClampToTriangles(allowed);
        Assert.Equal(new(2, 0.5f), place.xz);
        place.SetPosition(new(3.3f, 0, 0.5f));
        place.ClampToTriangles(allowed);
        Assert.Equal(new(3.3f, 0.5f), place.xz);
        place.ClampToTriangles([]);
        Assert.Equal(new(3.3f, 0.5f), place.xz);
    }
}
