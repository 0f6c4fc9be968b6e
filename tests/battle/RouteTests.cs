using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>How a squad's way is shown.</summary>
public sealed class RouteTests : BattlefieldTest
{
    readonly EnglishSquad squad;
    readonly EnglishPatherVisualizer route;

    public RouteTests()
    {
        squad = Recruit(SpotAt(-3, -3));
        route = squad.Get<EnglishPatherVisualizer>()!;
        Frames();
    }

    /// <summary>The dots of the way, with the length that is left from each.</summary>
    List<(Vector3 point, float left)> Dots
    {
        get
        {
            var dots = new List<(Vector3, float)>();
            for (var i = 0; i < route.path.Mesh!.VertexCount; i += 4)
            {
                var corners = route.path.Mesh.Vertices.Slice(i, 4);
                if (!corners[0].Uv0.Near(Vector2.Zero)) dots.Add((corners[0].Position, corners[0].Uv1.X));
            }
            return dots;
        }
    }

    [Fact]
    public void Dots_lead_from_the_hero_to_the_ground_of_the_spot()
    {
        Assert.Empty(Dots);
        var goal = SpotAt(3, 2);
        squad.navSpotController.MoveTo(goal, drawRoute: true);
        var dots = Dots;
        Assert.InRange(dots.Count, 30, 42);
        Assert.InRange(Vector3.Distance(dots[0].point, squad.HeroAgent!.worldPosition), 0, 0.5f);
        Assert.InRange(Vector3.Distance(dots[^1].point, goal.Transform.Position), 0.4f, 0.9f);
        for (var i = 1; i < dots.Count; i++)
        {
            Assert.InRange(Vector3.Distance(dots[i].point, dots[i - 1].point), 0.1f, 0.201f);
            Assert.InRange(dots[i - 1].left - dots[i].left, 0.05f, 0.35f);    // so the dots follow one another
        }
        Assert.Equal((goal.Transform.Position + new Vector3(0, 0.05f, 0), goal.footprintMesh),
            (route.pathEnd.Transform.Position, route.pathEnd.Mesh));

        squad.navSpotController.MoveTo(SpotAt(-2, -3), drawRoute: false);
        Assert.Empty(Dots);
    }

    [Fact]
    public void The_ground_at_its_end_has_the_squads_colour_until_it_goes_elsewhere()
    {
        NavSpot first = SpotAt(3, 2), second = SpotAt(-3, 2);
        squad.navSpotController.MoveTo(first, drawRoute: true);
        Assert.Equal(0, first.GetHighlightColor().A);
        Frames(60);
        Assert.InRange(first.GetHighlightColor().A, 0.15f, 0.25f);
        squad.navSpotController.MoveTo(second, drawRoute: true);
        Frames(60);
        Assert.Equal(0, first.GetHighlightColor().A);
        Assert.InRange(second.GetHighlightColor().A, 0.15f, 0.25f);
        squad.navSpotController.MoveTo(null, drawRoute: true);
        Frames(200);
        Assert.Equal(0, second.GetHighlightColor().A);
        Assert.Equal((false, false), (route.pathEnd.Object.Active, route.path.Object.Active));
    }

    /// <summary>A place that can't be reached.</summary>
    sealed class Nowhere : IPathTarget
    {
        public NavPos navPos => NavPos.empty;
        public Box endPointBounds => default;
        public Vector3 endPointPosition => default;
        public Mesh? endPointMesh => null;

        public float GetDistanceFrom(NavPos place) => float.PositiveInfinity;

        public void SampleDistanceDir(NavPos place, out Vector3 direction, out float distance) =>
            (direction, distance) = (Vector3.Zero, float.PositiveInfinity);
    }

    [Fact]
    public void Where_no_way_leads_there_are_no_dots()
    {
        squad.navSpotController.MoveTo(SpotAt(3, 2), drawRoute: true);
        route.ShowPath(new Nowhere(), drawRoute: true);
        Assert.Empty(Dots);
        Frames(60);
        Assert.True(float.IsFinite(route.highlightColor.A));
        squad.navSpotController.MoveTo(SpotAt(-3, 3), drawRoute: true);
        Assert.NotEmpty(Dots);
    }
}
