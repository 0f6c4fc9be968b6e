using Varnhold;

namespace Tests.Game;

/// <summary>Where pieces of land meet, no light may shine through.</summary>
public sealed class LandPlanTests
{
    static IEnumerable<LandPlan> Plans()
    {
        foreach (var land in Land.All())
            foreach (var isJoined in land.Joints)
                for (var storey = 0; storey < 2; storey++) yield return new(land, storey, isJoined);
        yield return LandPlan.Notched(1, 2, 0.3f);
        yield return LandPlan.Notched(0, 1, 0.3f);
    }

    [Fact]
    public void Columns_of_rock_end_where_the_next_ones_begin()
    {
        var met = 0;
        foreach (var plan in Plans())
        {
            (Vector2 place, Vector2 down, int high, int low)[] ends = [.. plan.facets.SelectMany(f =>
                new[] { (f.foot[0], f.downAtFirst, f.high, f.low), (f.foot[^1], f.downAtLast, f.high, f.low) })];
            foreach (var (place, down, high, low) in ends)
            {
                // The same across the sides of a cell: there every cliff looks along the side.
                if (MathF.Max(Math.Abs(place.X), Math.Abs(place.Y)) > 0.499f)
                    Assert.Equal(0, Vector2.Dot(down, Math.Abs(place.X) > 0.499f ? Vector2.UnitX : Vector2.UnitY), 4);
                var others = ends.Where(end => end.place.Near(place) && (end.high, end.low) == (high, low)).ToArray();
                if (others.Length != 2) continue;    // where two cliffs touch in the middle, each goes on by itself
                met++;
                Assert.All(others, other => Assert.True(other.down.Near(down), $"{other.down} and {down} at {place}"));
            }
        }
        Assert.True(met > 100);
    }

    [Fact]
    public void Ground_has_the_same_corners_on_both_sides_of_a_border()
    {
        foreach (var plan in Plans())
            foreach (var (axis, side) in new[] { (Vector2.UnitX, 0.5f),
                (Vector2.UnitX, -0.5f), (Vector2.UnitY, 0.5f), (Vector2.UnitY, -0.5f) })
                foreach (var zone in plan.zones)
                {
                    float[] along = [.. zone.outline.Where(p => Math.Abs(Vector2.Dot(p, axis) - side) < 0.001f)
                        .Select(p => Vector2.Dot(p, Vector2.One - axis))];
                    if (along.Length > 1 && along.Min() < -0.001f && along.Max() > 0.001f)
                        Assert.Contains(along, at => Math.Abs(at) < 0.001f);
                }
    }
}
