using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class NavSpotTests : BattlefieldTest
{
    sealed class Tint(Colour colour) : NavSpot.IHighlight
    {
        public Colour highlightColor { get; set; } = colour;
    }

    NavSpot SpotOn(NavigationMesh mesh, float x, float z)
    {
        var spot = new NavSpot();
        scene.Add(new SceneObject("Spot") { spot });
        spot.Setup(mesh.NearestVertex(new(x, 0, z))!, island.navSpotter, 0);
        return spot;
    }

    [Fact]
    public void Neighbours_know_each_other_by_their_directions()
    {
        Assert.Equal(81, island.navSpotter.spots.Count);
        NavSpot middle = SpotAt(0, 0), northEast = SpotAt(1, 1);
        Assert.Equal((northEast, middle), (middle.GetNeighbour(5), northEast.GetNeighbour(1)));
        Assert.Equal(SpotAt(0, -1), middle.GetNeighbour(0));
        Assert.Null(SpotAt(4, 4).GetNeighbour(5));

        Assert.True(NavSpot.IsInLine(middle, SpotAt(-3, 3)));
        Assert.True(NavSpot.IsInLine(SpotAt(4, 0), SpotAt(-4, 0)));
        Assert.False(NavSpot.IsInLine(middle, SpotAt(2, 1)));
    }

    [Theory]
    [InlineData("##", 0, true)]
    [InlineData("##", 0.69f, true)]
    [InlineData("##", 0.71f, false)]
    [InlineData("# #", 0, false)]    // the two cells have a gap between them
    public void One_goes_straight_to_a_neighbour(string map, float rise, bool isNeighbour)
    {
        var mesh = Ground([map], (x, _) => x >= 2 ? rise : 0, island);
        NavSpot a = SpotOn(mesh, 1, 0), b = SpotOn(mesh, 2, 0);
        NavSpot.TryLink(a, b);
        Assert.Equal(isNeighbour ? b : null, a.GetNeighbour(6));
        Assert.Equal(isNeighbour ? a : null, b.GetNeighbour(2));
    }

    [Fact]
    public void Its_ground_is_a_soft_square_that_ends_where_one_cannot_walk_on()
    {
        var mesh = Ground(["## ", "###", " ##"], island: island);
        foreach (var spot in (NavSpot[])[SpotAt(0, 0), SpotAt(4, 1), SpotOn(mesh, 1, 1), SpotOn(mesh, 1, 2)])
        {
            var area = spot.footprintMesh!;
            Assert.Equal((25, 96), (area.VertexCount, area.IndexCount));
            var covered = 0f;
            for (var i = 0; i < area.IndexCount; i += 3)
            {
                var (a, b, c) = (area.Vertices[area.Indices[i]], area.Vertices[area.Indices[i + 1]], area.Vertices[area.Indices[i + 2]]);
                var up = Vector3.Cross(b.Position - a.Position, c.Position - a.Position).Y;
                Assert.InRange(up, -1e-5f, 1);
                covered += up / 2;
            }
            var isOpen = !spot.vertex.isBorder;
            Assert.InRange(covered, isOpen ? 0.72f : 0.2f, isOpen ? 0.81f : 0.65f);
            foreach (var corner in area.Vertices)
            {
                Assert.InRange(Math.Max(Math.Abs(corner.Position.X), Math.Abs(corner.Position.Z)), 0, 0.4501f);
                var place = new NavPos(spot.vertex.Mesh!, spot.Transform.Position + corner.Position, isWorldPoint: true, heightWeight: 1);
                Assert.InRange(Vector3.Distance(place.worldPosition, spot.Transform.Position + corner.Position), 0, 0.001f);
                Assert.Equal(corner.Position.ToGround2D() + new Vector2(0.5f), corner.Uv1);
            }
            Assert.Equal([0, 0.5f, 1], area.Vertices.ToArray().Select(static v => v.Uv0.Y).Distinct().Order());
            Assert.True(spot.endPointBounds.Contains(spot.endPointPosition));
        }
    }

    [Fact]
    public void Colours_lie_over_each_other_and_reach_the_ground_softly()
    {
        var spot = SpotAt(1, 2);
        Tint red = new(new(1, 0, 0, 0.5f)), blue = new(new(0, 0, 1, 4));
        Assert.Equal(Colour.Clear, spot.GetHighlightColor());
        spot.AddHighlight(red);
        spot.AddHighlight(red);
        Assert.Equal(new Colour(0.5f, 0, 0, 0.5f), spot.GetHighlightColor());

        var texture = Shader.Globals.GetTexture("_HighlightTex")!;
        Frames();
        Assert.InRange(texture.Pixels[spot.highlightTexel].R, 1, 100);
        Frames(60);
        Assert.Equal(new Colour32(127, 0, 0, 127), texture.Pixels[spot.highlightTexel]);
        Assert.Single(texture.Pixels, static pixel => pixel.A > 0);
        Assert.True(Shader.Globals.IsOn(NavSpotter.litKeyword));

        spot.AddHighlight(blue);
        Assert.Equal(new Colour(0, 0, 1, 1), spot.GetHighlightColor());
        Assert.True(spot.RemoveHighlight(blue));
        Assert.True(spot.RemoveHighlight(red));
        Assert.False(spot.RemoveHighlight(red));
        Go(island.navSpotter.OnIslandWipe(island));
        Assert.DoesNotContain(texture.Pixels, static pixel => pixel.A > 0);
        Assert.False(Shader.Globals.IsOn(NavSpotter.litKeyword));
    }

    [Fact]
    public void The_nearest_one_may_have_to_be_free()
    {
        var spotter = island.navSpotter;
        Assert.Equal(spotter.spots.Find(spot => spot == SpotAt(0, 0) || spot == SpotAt(1, 0)),
            spotter.NearestSpot(new(0.5f, 0, 0), includeOccupied: true));
        var squad = Recruit(SpotAt(0, 0), size: 1);
        Assert.Equal(squad.navSpotController, SpotAt(0, 0).GetController());
        Assert.Equal(SpotAt(0, 0), NavSpot.FindNearest(new(0.1f, 0, 0), includeOccupied: true));
        Assert.Equal(SpotAt(1, 0), NavSpot.FindNearest(new(0.1f, 0, 0), includeOccupied: false));
        squad.Object.Destroy();
        Frames();
        Assert.Equal(SpotAt(0, 0), NavSpot.FindNearest(new(0.1f, 0, 0), includeOccupied: false));
    }

    [Fact]
    public void They_go_with_their_island()
    {
        var spots = island.navSpotter.spots.ToArray();
        spots[0].AddHighlight(new Tint(Colour.White));
        island.navSpotter.OnIslandDestroyEntered(island);
        Frames();
        Assert.All(spots, static spot => Assert.True(spot.IsDestroyed));
        Assert.Null(island.navSpotter.NearestSpot(default, includeOccupied: true));
    }
}
