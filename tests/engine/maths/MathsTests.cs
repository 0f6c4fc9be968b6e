/*
 * Checks the helpers for angles, rotations, rounding, chance, noise, curves and colours against
 * worked values and over many samples. Where a rotation is reached by two ways, both are compared
 * by what they do to vectors, through AssertNear, since a quaternion and its negative turn alike.
 * Chance gets fixed seeds, so a failure can be repeated.
 */
namespace Tests.Engine;

public sealed class MathsTests
{
    /// <summary>
    /// The fifth row fixes the order: x takes forward to down, and y then leaves down where it is.
    /// With y first, forward would go right and x would leave it there.
    /// </summary>
    [Theory]
    [InlineData(0, 90, 0, 0, 0, 1, 1, 0, 0)]     // forward turns right
    [InlineData(90, 0, 0, 0, 0, 1, 0, -1, 0)]    // forward turns down
    [InlineData(90, 0, 0, 0, 1, 0, 0, 0, 1)]
    [InlineData(0, 0, 90, 1, 0, 0, 0, 1, 0)]
    [InlineData(90, 90, 0, 0, 0, 1, 0, -1, 0)]   // x before y
    [InlineData(90, 0, 90, 1, 0, 0, 0, 0, 1)]    // z before x
    public void Angles_turn_as_in_a_left_handed_world(float x, float y, float z,
        float fromX, float fromY, float fromZ, float toX, float toY, float toZ) =>
        AssertNear(new(toX, toY, toZ), Vector3.Transform(new(fromX, fromY, fromZ), Maths.Euler(x, y, z)));

    /// <summary>
    /// Half a turn gives 180 from either side, not -180. From 10 to -710 is -720, two full turns,
    /// so nothing is left to go.
    /// </summary>
    [Theory]
    [InlineData(0, 180, 180)]
    [InlineData(180, 0, 180)]
    [InlineData(350, 10, 20)]
    [InlineData(10, -710, 0)]
    [InlineData(90, -45, -135)]
    public void The_shorter_way_round_is_taken_and_half_a_turn_always_to_the_same_side(float from, float to, float way) =>
        Assert.Equal(way, Maths.DeltaAngle(from, to));

    [Fact]
    public void Rotations_survive_the_way_through_angles_and_looks()
    {
        var chance = new Chance(3);
        for (var i = 0; i < 200; i++)
        {
            // The first four rounds look straight down or up, where turns about y and z fall
            // together and the angles are not unique. The angles may therefore differ, but the
            // turned axes may not.
            var rotation = i < 4
                ? Maths.Euler(i % 2 == 0 ? 90 : -90, 30, i < 2 ? 0 : 40)
                : Maths.Euler(chance.Float(-90, 90), chance.Float(0, 360), chance.Float(0, 360));
            var again = Maths.Euler(rotation.ToEuler());
            var look = Maths.LookRotation(Vector3.Transform(Vector3.UnitZ, rotation), Vector3.Transform(Vector3.UnitY, rotation));
            foreach (var axis in new[] { Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ })
            {
                AssertNear(Vector3.Transform(axis, rotation), Vector3.Transform(axis, again));
                AssertNear(Vector3.Transform(axis, rotation), Vector3.Transform(axis, look));
            }
        }
        // Looking straight up is the awkward case when no up direction is given; forward must
        // still end on Y.
        AssertNear(Vector3.UnitY, Vector3.Transform(Vector3.UnitZ, Maths.LookRotation(Vector3.UnitY)));
    }

    [Fact]
    public void Turns_take_the_shorter_way()
    {
        // Results are not wrapped: 350 plus half of the 20 to go is 360, not 0. From -170 to 170
        // the way is -20, so half of it ends at -180.
        Assert.Equal(360, Maths.LerpAngle(350, 10, 0.5f));
        Assert.Equal(-180, Maths.LerpAngle(-170, 170, 0.5f));
        // 300 degrees is the same as -60, so a step of 20 ends at -20, and one of 61 is enough to
        // land on the target exactly.
        var there = Maths.Euler(0, 300, 0);
        AssertNear(Vector3.Transform(Vector3.UnitZ, Maths.Euler(0, -20, 0)),
            Vector3.Transform(Vector3.UnitZ, Maths.RotateTowards(Quaternion.Identity, there, 20)));
        Assert.Equal(there, Maths.RotateTowards(Quaternion.Identity, there, 61));
    }

    [Fact]
    public void Small_vectors_have_no_direction_and_near_ones_are_equal()
    {
        // The smallest length that still has a direction lies between 9e-6 and 2e-5; anything
        // shorter gives zero. Near draws its line between the same two numbers.
        Assert.Equal(Vector3.Zero, new Vector3(9e-6f, 0, 0).Normalised());
        Assert.Equal(Vector3.UnitX, new Vector3(2e-5f, 0, 0).Normalised());
        Assert.True(new Vector3(1, 2, 3).Near(new(1, 2, 3.000009f)));
        Assert.False(new Vector3(1, 2, 3).Near(new(1, 2, 3.00002f)));
    }

    [Theory]
    [InlineData(0.5f, 0)]
    [InlineData(1.5f, 2)]
    [InlineData(2.5f, 2)]
    [InlineData(-0.5f, 0)]
    public void Halves_round_to_the_even_number(float value, int expected) => Assert.Equal(expected, Maths.Round(value));

    [Fact]
    public void Chance_repeats_from_a_seed_and_from_a_kept_state()
    {
        var (a, b) = (new Chance(-7), new Chance(-7));
        Assert.Equal(a.Int(int.MinValue, int.MaxValue), b.Int(int.MinValue, int.MaxValue));
        // Kept after one draw, so this checks a place within the sequence and not just its start.
        var kept = a.State;
        var next = a.InUnitSphere();
        a.State = kept;
        Assert.Equal(next, a.InUnitSphere());
    }

    [Fact]
    public void Chance_reaches_all_whole_numbers_below_the_upper_end_and_stays_in_its_shapes()
    {
        var chance = new Chance(1);
        var counts = new int[6];
        for (var i = 0; i < 6000; i++)
        {
            // The upper end is left out: -3 to 2 becomes the indexes 0 to 5, and a 3 would run
            // past the array.
            counts[chance.Int(-3, 3) + 3]++;
            Assert.InRange(chance.Float(2, 3), 2, 3);
            Assert.InRange(chance.InUnitSphere().Length(), 0, 1.0001f);
            Assert.InRange(chance.InUnitDisc().Length(), 0, 1.0001f);
            Assert.InRange(chance.OnUnitSphere().Length(), 0.9999f, 1.0001f);
        }
        // About 1000 each are expected with a standard deviation of about 29, so the bounds lie
        // some five deviations away.
        Assert.All(counts, c => Assert.InRange(c, 850, 1150));
        // The width of this range doesn't fit an int; a draw far below zero shows that the lower
        // half is reached.
        Assert.Contains(Enumerable.Range(0, 50), _ => chance.Int(int.MinValue, int.MaxValue) < -1_000_000_000);
    }

    [Fact]
    public void Noise_is_smooth_and_uses_its_range()
    {
        // Each starts at the far end, so that the samples can only move it outwards. x runs from
        // -90 to about 184 and so covers negative places too.
        float low = 1, high = 0;
        for (var i = 0; i < 20000; i++)
        {
            var (x, y) = (i * 0.0137f - 90, i * 0.0071f);
            var value = Noise.At(x, y);
            Assert.InRange(Math.Abs(value - Noise.At(x + 0.001f, y)), 0, 0.01f);
            low = Math.Min(low, value);
            high = Math.Max(high, value);
        }
        Assert.InRange(low, 0, 0.2f);
        Assert.InRange(high, 0.8f, 1);
    }

    [Fact]
    public void Curves_hold_their_ends_and_colours_cut_their_bytes()
    {
        // Halfway to (1, 3) is 2, and halfway from there to (3, 0) is 1.5. Before the first key
        // the value stays 1, after the last 0.
        var curve = Curve.Linear((0, 1), (1, 3), (3, 0));
        Assert.Equal([1, 2, 3, 1.5f, 0, 0], new[] { -1, 0.5f, 1, 2, 3, 9 }.Select(curve.At));
        // 0.5 * 255 = 127.5 is cut to 127, not rounded, while 2 and -1 are held to 255 and 0.
        Assert.Equal(new Colour32(127, 255, 0, 255), new Colour(0.5f, 2, -1).ToBytes());
        var (h, s, v) = Colour.Hex("4f9ade").ToHsv();
        Assert.Equal("4f9ade", Colour.FromHsv(h, s, v).ToHex());
    }

    static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 2e-3f, $"expected {expected}, got {actual}");
}
