/*
 * Tests the vector helpers: remapping, cell indices, angles, clipping, curves, and distances and
 * intersections of segments, triangles and boxes. Most cases are worked by hand and chosen at the
 * edges, such as ranges without width, halves that must be rounded, segments shrunk to a point or
 * NaN. Segment distance is checked against a slow search instead. The tests share no state and can
 * run in any order.
 */
using Varnhold.Skerrywar;
using static Varnhold.Skerrywar.VectorUtility;

namespace Tests.Core;

public sealed class VectorUtilityTests
{
    /// <summary>
    /// Either range may run backwards: 2 on the way from 10 to 0 is 0.8. Values outside stop at the
    /// end of the range. In the last row the input range has no width, and 5 lies beyond it, so the
    /// result is the upper end, 20.
    /// </summary>
    [Theory]
    [InlineData(5, 0, 10, 20, 40, 30)]
    [InlineData(-5, 0, 10, 20, 40, 20)]
    [InlineData(5, 10, 0, 0, 1, 0.5f)]
    [InlineData(2, 10, 0, 0, 1, 0.8f)]
    [InlineData(99, 0, 10, 4, 2, 2)]
    [InlineData(5, 0, 0, 10, 20, 20)]
    public void A_value_is_taken_from_one_range_to_another(float value,
        float inMin, float inMax, float outMin, float outMax, float expected)
    {
        Assert.Equal(expected, Remap(value, inMin, inMax, outMin, outMax), 5);
        // Only Z carries the case; X and Y are mapped to 0 and not looked at.
        Assert.Equal(expected,
            Remap(new Vector3(0, 0, value), new(0, 0, inMin), new(1, 1, inMax), new(0, 0, outMin), new(0, 0, outMax)).Z, 5);
    }

    [Fact]
    public void Ranges_without_width_have_a_value_too()
    {
        // Unlike Remap above, this gives the start of the output when the input range has no
        // width.
        Assert.Equal(5, RemapUnclamped(7, 2, 2, 5, 9));
        Assert.Equal(12, RemapUnclamped(4, 1, 2, 3, 6));
        // Without an output range the result is a fraction from 0 to 1: X has no width and gives
        // 0, Y is (4 - 1) / 2 = 1.5.
        Assert.Equal(new Vector2(0, 1.5f), RemapUnclamped(new(7, 4), new(3, 1), new(3, 3)));
        Assert.Equal(new Vector3(0, 1, 0.5f), Remap(new(7, 7, 7), new(3, 3, 6), new(3, 5, 8)));
    }

    [Fact]
    public void Cells_and_their_places_in_a_list_are_the_same_thing()
    {
        var size = new Int3(4, 3, 5);
        var index = 0;
        // The order of the loops is the order in the list: x runs fastest, then y, then z, so the
        // index is x + 4 * (y + 3 * z).
        for (var z = 0; z < size.z; z++)
            for (var y = 0; y < size.y; y++)
                for (var x = 0; x < size.x; x++, index++)
                    Assert.Equal((index, new Int3(x, y, z)), (FlatIndex(new(x, y, z), size), UnflattenIndex(index, size)));
        Assert.Equal(index, size.CellCount());
        // The cast cuts the fraction off, so this is cell (1, 0, 0).
        Assert.Equal(1, FlatIndex((Int3)new Vector3(1.9f, 0.2f, 0.7f), size));
        // Halves go to the even neighbour: 2.5 to 2, 3.5 to 4 and -2.5 to -2.
        Assert.Equal((new Int3(2, 4, -2), new Int3(2, 3, -3)),
            (new Vector3(2.5f, 3.5f, -2.5f).RoundToInt(), new Vector3(2.5f, 3.5f, -2.5f).FloorToInt()));
        Assert.Equal((new Vector2(0, 2), new Vector3(2, 4, -2)), (new Vector2(0.5f, 1.5f).Round(), new Vector3(2.5f, 3.5f, -2.5f).Round()));
        Assert.Equal((7, 7.5f), (new Int3(2, -7, 3).MaxAbsComponent(), new Vector3(2, 3, -7.5f).MaxAbsComponent()));
        // An exponent below zero gives 1, not a fraction.
        Assert.Equal([1, 1, 81], new[] { IntPow(3, 0), IntPow(3, -2), IntPow(3, 4) });
    }

    [Fact]
    public void Turning_right_is_clockwise_and_degrees_are_not()
    {
        Assert.Equal(new Vector2(0, -1), Vector2.UnitX.Perpendicular());
        Assert.True(new Vector2(0, 1).Near(Vector2.UnitX.RotateDegrees(90)));
        // A heading starts at +Y and grows clockwise, so +X is a quarter turn.
        Assert.Equal([0, MathF.PI / 2, MathF.PI], new[] { Vector2.UnitY, Vector2.UnitX, new(0, -1) }.Select(v => v.Heading()));
        // The sign is opposite to the right-hand rule: from X to Y about Z is negative.
        Assert.Equal(-MathF.PI / 2, SignedAngle(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ), 5);
        Assert.Equal(MathF.PI / 2, SignedAngle(Vector3.UnitY, Vector3.UnitX, Vector3.UnitZ), 5);
        // Its product with itself comes out just above 1, where an arc cosine would be NaN.
        var almostUnit = new Vector3(1.0000001f, 0, 0);
        Assert.Equal(0, SignedAngle(almostUnit, almostUnit, Vector3.UnitZ));
    }

    [Fact]
    public void A_wall_takes_only_what_goes_against_it()
    {
        // The length of 4 must not matter, only the direction. The motion (1, 0, 3) goes against
        // it with 3, of which the last argument says how much to take away: all, or half, leaving
        // 1.5.
        var wall = new Vector3(0, 0, -4);
        Assert.Equal(new Vector3(1, 0, 0), new Vector3(1, 0, 3).ClipAgainst(wall, 1));
        Assert.Equal(new Vector3(1, 0, 1.5f), new Vector3(1, 0, 3).ClipAgainst(wall, 0.5f));
        Assert.Equal(new Vector3(1, 0, -3), new Vector3(1, 0, -3).ClipAgainst(wall, 1));
        Assert.Equal(new Vector2(2, 0), new Vector2(2, 5).ClipAgainst(new(0, -0.1f), 1));
    }

    [Fact]
    public void Ways_between_values_keep_their_ends()
    {
        // The first argument is the end and the second the start: 10 * 0.5 * 0.5 = 2.5.
        Assert.Equal([0, 2.5f, 10], new[] { 0, 0.5f, 1 }.Select(t => PowerLerp(10, 0, t, 2)));
        // The fraction -3 is held at 0, so Y keeps its start.
        Assert.Equal(new Vector3(2, 1, 0), LerpPerComponent(new Vector2(0, 1), new Vector2(4, 5), new Vector2(0.5f, -3)));
        Assert.Equal(0.75f, Screen(0.5f, 0.5f));
        Vector2 a = new(0, 0), b = new(1, 4), c = new(2, 0);
        Assert.Equal((a, new Vector2(1, 2), c), (Bezier(a, b, c, 0), Bezier(a, b, c, 0.5f), Bezier(a, b, c, 1)));
        // The tangent is not brought to length 1: (b - a) + (c - b) at the middle.
        Assert.Equal(new Vector2(2, 0), BezierTangent(a, b, c, 0.5f));
        // A quadratic curve as a cubic one
        var cubic = Bezier(a, a + (b - a) * 2 / 3, c + (b - c) * 2 / 3, c, 0.3f);
        Assert.True(cubic.Near(Bezier(a, b, c, 0.3f)));
    }

    /// <summary>
    /// Touching in one point is enough, but segments that lie on each other give false, as they
    /// have no single meeting point.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 4, 4, 0, 4, 4, 0, true)]
    [InlineData(0, 0, 4, 0, 4, 0, 5, 5, true)]     // end to end
    [InlineData(0, 0, 4, 0, 2, 0, 2, -3, true)]    // from the side
    [InlineData(0, 0, 4, 0, 1, 0, 3, 0, false)]    // on each other
    [InlineData(0, 0, 4, 0, 5, -1, 5, 1, false)]
    [InlineData(0, 0, 4, 0, 2, 1, 2, 3, false)]
    public void Segments_meet_where_they_cross_or_touch(float ax, float ay,
        float bx, float by, float cx, float cy, float dx, float dy, bool meet)
    {
        Vector2 a = new(ax, ay), b = new(bx, by), c = new(cx, cy), d = new(dx, dy);
        Assert.Equal(meet, SegmentsIntersect(a, b, c, d, out var point));
        // Swapping the segments and turning one round must not change the answer.
        Assert.Equal(meet, SegmentsIntersect(d, c, a, b));
        if (meet) Assert.Equal((0, 0), (MathF.Round(DistanceToSegment(a, b, point), 5), MathF.Round(DistanceToSegment(c, d, point), 5)));
    }

    [Fact]
    public void Distances_between_segments_are_the_shortest_ones_at_every_scale()
    {
        // A fixed seed, so that a failure can be repeated.
        var chance = new Chance(5);
        foreach (var scale in new[] { 0.1f, 1, 20 })
            for (var i = 0; i < 200; i++)
            {
                Vector3 a = chance.InUnitSphere() * scale, b = chance.InUnitSphere() * scale,
                    c = chance.InUnitSphere() * scale, d = chance.InUnitSphere() * scale;
                // Parallel segments have no unique closest pair, and one without length has no
                // direction; random points would hardly ever give either.
                if (i % 4 == 0) d = c + (b - a) * 0.5f;   // side by side
                if (i % 50 == 1) b = a;
                // Walks along the first segment in 400 steps and takes the exact closest point on
                // the second. Such a search can miss the minimum but not go below it, so the
                // result may be lower by a step's error and higher only by rounding. Both limits
                // grow with the scale.
                var expected = float.MaxValue;
                for (var t = 0; t <= 400; t++)
                {
                    var onA = a + (b - a) * t / 400;
                    expected = Math.Min(expected, Vector3.Distance(onA, ClosestPointOnSegment(c, d, onA)));
                }
                Assert.InRange(SegmentDistance(a, b, c, d), expected - 0.01f * scale, expected + 1e-4f * scale);
            }
        Assert.Equal(new Vector3(3, 0, 0), ClosestPointOnSegment(new(3, 0, 0), new(3, 0, 0), new(9, 9, 9)));
    }

    [Fact]
    public void A_triangle_meets_a_box_whichever_way_it_faces()
    {
        // Reaches from 0 to 2 on each axis: the second argument is half the size.
        var box = new Box(new(1, 1, 1), new(1));
        Check(true, new(0.5f, 0.5f, 0.5f), new(1, 0.5f, 0.5f), new(0.5f, 1, 0.5f));   // inside
        Check(true, new(-9, 1, -9), new(9, 1, -9), new(0, 1, 20));                    // right through
        Check(true, new(2, 0, 0), new(3, 0, 0), new(3, 1, 0));                        // touching
        Check(false, new(2.1f, 0, 0), new(3, 0, 0), new(3, 1, 0));
        // The triangle lies in the plane x + y + z = 7, and the box's far corner only gets to 6.
        // With 5, in the next line, the plane cuts the box.
        Check(false, new(7, 0, 0), new(0, 7, 0), new(0, 0, 7));                       // cuts off a corner of space beyond the box
        Check(true, new(5, 0, 0), new(0, 5, 0), new(0, 0, 5));
        // Its range overlaps the box on each axis, but x + y is at most -2 in the triangle and at
        // least 0 in the box.
        Check(false, new(-3, 1, 0), new(1, -3, 0), new(-3, -3, 0.5f));                // past an edge

        void Check(bool expected, Vector3 a, Vector3 b, Vector3 c)
        {
            Assert.Equal(expected, TriangleIntersectsBox(box, a, b, c));
            Assert.Equal(expected, TriangleIntersectsBox(box, c, b, a));
        }
    }

    [Fact]
    public void Weights_in_a_triangle_lead_back_to_the_point()
    {
        Vector3 a = new(1, 0, 0), b = new(4, 1, 0), c = new(1, 2, 5);
        var point = a * 0.2f + b * 0.3f + c * 0.5f;
        Assert.True(new Vector3(0.2f, 0.3f, 0.5f).Near(Barycentric(point, a, b, c)));
        // This point has the weights 2, -1 and 0: outside, weights turn negative but still add up
        // to 1.
        var outside = Barycentric(a * 2 - b, a, b, c);
        Assert.Equal((1, 0), (outside.X + outside.Y + outside.Z, outside.Y));
    }

    [Fact]
    public void Borders_belong_to_a_box_but_not_to_a_distance()
    {
        Assert.True(InBox(Vector3.Zero, Vector3.One, new(0, 1, 0.5f)));
        // Comparisons with NaN are false, so the test must ask whether a value is inside, not
        // whether it is outside.
        Assert.False(InBox(Vector3.Zero, Vector3.One, new(0, float.NaN, 0.5f)));
        // The limit itself is excluded: a distance of 0 is not within 0.
        Assert.False(Vector3.One.IsWithin(Vector3.One, 0));
        Assert.True(new Vector3(0, float.NaN, 0).IsNaN());
        // Spans x from -1 to 5 and y from 0 to 9, including the gap between the two.
        Assert.Equal(new Rect(-1, 0, 6, 9), Union(new(-1, 2, 3, 7), new(4, 0, 1, 1)));
    }
}
