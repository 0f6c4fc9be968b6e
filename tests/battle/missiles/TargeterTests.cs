using Varnhold.Skerrywar;

namespace Tests.Battle;

/// <summary>The spots at which abilities can be aimed, on a flat island with a wall.</summary>
public sealed class TargeterTests : BattlefieldTest
{
    readonly SceneObject wall = new("Wall", GameLayers.houses.number) { new BoxCollider { Size = new(0.2f, 1, 9) } };

    static T On<T>(T targeter) where T : Component
    {
        _ = new SceneObject("Ability") { targeter, new HeightBasedProjectileSolver() };
        return targeter;
    }

    bool Hits(ITargeter targeter, float from, float to)
    {
        var reason = -1;
        var hits = targeter.IsTargetable(SpotAt(from, 0), SpotAt(to, 0), ref reason);
        Assert.Equal(-1, reason);
        return hits;
    }

    [Fact]
    public void Walkers_reach_what_is_near_and_neighbours_what_is_beside_them()
    {
        var walk = On(new NavigationTargeter());
        Assert.Equal([true, true, false], new[] { 0f, 1, 2 }.Select(to => Hits(walk, 0, to)));
        var beside = On(new AdjacencyTargeter());
        Assert.Equal([false, true, false], new[] { 0f, 1, 2 }.Select(to => Hits(beside, 0, to)));
        beside.allowSelf = true;
        Assert.True(Hits(beside, 0, 0));
    }

    [Fact]
    public void A_lob_passes_a_low_wall_but_no_high_one_and_has_an_end()
    {
        var lob = On(new BallisticTargeter { layers = GameLayers.sightBlockersMask });
        Assert.Equal([false, true, false], new[] { -1f, 1, 3 }.Select(to => Hits(lob, -1, to)));
        wall.Transform.Position = new(0, 0, 0);
        scene.Add(wall);
        Assert.True(Hits(lob, -1, 1));
        wall.Transform.Position = new(0, 1, 0);
        Assert.False(Hits(lob, -1, 1));
    }

    [Fact]
    public void Arrows_rain_over_a_wall_that_is_not_too_near_to_either_end()
    {
        var volley = On(new ArcheryTargeter { trajectoryCalculator = Flights.volley, layers = GameLayers.sightBlockersMask });
        Assert.Equal([false, true], new[] { -3f, 1 }.Select(to => Hits(volley, -3, to)));
        wall.Transform.Position = new(0.8f, 0.2f, 0);
        scene.Add(wall);
        Assert.False(Hits(volley, -3, 1));
        wall.Transform.Position = new(-1, -0.3f, 0);
        Assert.True(Hits(volley, -3, 1));
    }

    [Fact]
    public void Archers_on_a_height_reach_those_below_but_not_the_other_way_round()
    {
        var volley = On(new ArcheryTargeter { trajectoryCalculator = Flights.volley });
        SpotAt(1, 0).Transform.Position += Vector3.UnitY * 3;
        Assert.True(Hits(volley, 1, -1));
        Assert.False(Hits(volley, -1, 1));
    }
}
