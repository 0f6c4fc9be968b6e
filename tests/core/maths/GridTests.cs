/*
 * Tests the whole-number side of the maths: integer vectors, small fixed sets of values, tables of
 * directions and cube corners, rays through a box of cells, mirrored placements and guesses in a
 * constraint solver. The tests are independent of each other and need no running scene. Several
 * pin exact numbers or an exact order, so a change to a formula, a table or the rounding shows up
 * here.
 */
using ArcConsistency;
using Varnhold;
using Varnhold.Skerrywar;

namespace Tests.Core;

public sealed class GridTests
{
    [Fact]
    public void Whole_numbers_are_reached_by_their_place_and_only_there()
    {
        var v = new Int4(1, 2, 3, 4);
        v[3] = 9;
        Assert.Equal((new Int4(1, 2, 3, 9), 9), (v, v[3]));
        Assert.Throws<IndexOutOfRangeException>(() => v[4] = 0);
        Assert.Throws<IndexOutOfRangeException>(() => new Int3(1, 2, 3)[3]);
        Assert.Throws<IndexOutOfRangeException>(() => new Int2(1, 2)[-1]);
        // The type counts as well: equal x and y and a z of 0 do not make the two equal.
        Assert.False(new Int3(1, 2, 0).Equals((object)new Int2(1, 2)));
        Assert.Equal([201, 508, 696],
            new[] { new Int2(1, 2).GetHashCode(), new Int3(1, 2, 3).GetHashCode(), new Int4(1, 2, 3, 4).GetHashCode() });
        // Both Int2 hashes agree with x * 199 + y: 199 + 2 is 201, and int.MaxValue * 199 wraps
        // round to this number instead of throwing.
        Assert.Equal(2147483449, new Int2(int.MaxValue, 0).GetHashCode());
    }

    [Fact]
    public void Empty_places_match_nothing_and_places_beyond_read_as_nothing()
    {
        var names = new Triple<string>();
        // All three places hold null, yet null is not found: an empty place is no value.
        Assert.False(names.Contains(null!));
        names[2] = "last";
        Assert.True(names.Contains("last"));
        Assert.Null(names[3]);
        // Reading beyond the end gives the default, but writing there throws, so that no value is
        // lost unseen.
        Assert.Throws<IndexOutOfRangeException>(() => names[3] = "more");
        names.Clear();
        Assert.Null(names[2]);

        var ends = new Pair<float> { first = 1, second = 2 };
        Assert.Equal((2, 0), (ends[1], ends[2]));
        Assert.True(ends.Contains(2));
        Assert.Throws<IndexOutOfRangeException>(() => ends[2] = 3);
    }

    [Fact]
    public void Directions_have_an_opposite_and_run_along_one_axis()
    {
        for (var d = 0; d < 6; d++)
        {
            // The three tables share the index d and must keep the same order. A length of 1 with
            // a 1 on the named axis leaves nothing for the other two.
            var direction = WorldConstants.directions[d];
            Assert.Equal(-direction, WorldConstants.directions[WorldConstants.oppositeDirection[d]]);
            Assert.Equal(1, Math.Abs(direction[WorldConstants.directionComponent[d]]));
            Assert.Equal(1, ((Vector3)direction).LengthSquared());
        }
        Assert.Equal(8, WorldConstants.cubeCornerCells.Distinct().Count());
        Assert.Equal((new Int3(1, 0, 1), new Vector3(0.5f, -0.5f, 0.5f)),
            (WorldConstants.cubeCornerCells[5], WorldConstants.cubeCorners[5]));
    }

    [Fact]
    public void Rays_reach_the_surface_of_their_box_cell_by_cell()
    {
        var rays = new BoxRays(new(2, 0, 1)).rays;
        // The box has 5 * 1 * 3 cells. Three lie inside its outline, (-1, 0, 0) to (1, 0, 0),
        // which leaves 12 ends, ordered by x, then y, then z.
        Assert.Equal("(-2, 0, -1) (-2, 0, 0) (-2, 0, 1) (-1, 0, -1) (-1, 0, 1) "
            + "(0, 0, -1) (0, 0, 1) (1, 0, -1) (1, 0, 1) (2, 0, -1) (2, 0, 0) (2, 0, 1)",
            string.Join(" ", rays.Select(r => r.points[^1])));
        Assert.Equal(26, new BoxRays(Vector3.One).rays.Count);
        Assert.All(new BoxRays(new(2.5f, 1, 0)).rays, r => Assert.Equal(1, Math.Abs(r.points[^1].y)));   // no surface at a fraction
        // One step per cell of the longest axis, with the others rounded: z passes 1/3 and 2/3,
        // giving 0 and 1. In the next line a half, y = 0.5, becomes 0.
        Assert.Equal([new(0, 0, 0), new(1, 0, 0), new(2, 0, 1), new(3, 0, 1)], new BoxRays.Ray(new(3, 0, 1)).points);
        Assert.Equal(new Int3(1, 0, 0), new BoxRays.Ray(new(2, 1, 0)).points[1]);

        var bent = new BoxRays(new(3, 0, 0));
        // Adds this slope times x to y: -0.58, -1.15 and -1.73 round to -1, -1 and -2.
        bent.Bend(-0.57735026f);
        Assert.Equal([new(0, 0, 0), new(1, -1, 0), new(2, -1, 0), new(3, -2, 0)], bent.rays[1].points);
    }

    [Fact]
    public void A_placement_mirrors_with_an_odd_number_of_negative_scales()
    {
        Assert.Equal(Matrix4x4.Identity, TransformSettings.identity.matrix);
        // The last case has a scale of 0, so the sign of the product would not do; the negative
        // scales themselves have to be counted.
        foreach (var (x, y, z, mirrored) in new[] { (-1, 1, 1, true),
            (-1, -1, -1, true), (-1, -1, 1, false), (1, 1, 1, false), (0, 1, -1, true) })
            Assert.Equal(mirrored, new TransformSettings(default, new(x, y, z), default).mirrored);

        // The constructor takes position, scale, rotation, while Describe puts the rotation before
        // the scale.
        var turned = new TransformSettings(new(1, 2, 3), new(2, 1, -1), new(0, 90, 0));
        Assert.Equal("t (1, 2, 3), r (0, 90, 0), s (2, 1, -1)", turned.Describe());
        var thing = new SceneObject("Module");
        turned.ApplyTo(thing.Transform);
        var point = new Vector3(0.5f, 1, 2);
        Assert.True(thing.Transform.TransformPoint(point).Near(Vector3.Transform(point, turned.matrix)));
    }

    [Fact]
    public void A_guess_settles_only_what_is_open()
    {
        // Open means at least two entries, even equal ones, with the guess among them. A guess
        // that fails must leave the values untouched.
        foreach (var (values, guess, settles) in new (float[], float, bool)[] { ([0, 1], 1, true),
            ([1, 1], 1, true), ([1], 1, false), ([0, 2], 1, false), ([], 1, false) })
        {
            var unknown = new DomainBool { values = [.. values] };
            Assert.Equal(settles, new Guess(unknown, guess, 1).TryApply());
            Assert.Equal(settles ? [guess] : values, unknown.values);
        }
    }
}
