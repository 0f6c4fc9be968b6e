using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class TrajectoryTests
{
    /// <summary>How far a hit may be off: less than a soldier is wide.</summary>
    const float hit = 0.1f;

    public static TheoryData<string> Missiles => ["arrow", "great-arrow", "axe"];

    static TrajectoryUtility Named(string name) => name switch { "arrow" => Flights.arrow, "axe" => Flights.axe, _ => Flights.greatArrow };

    [Theory, MemberData(nameof(Missiles))]
    public void Shots_hit_what_they_are_aimed_at_near_and_far_high_and_low(string missile)
    {
        var (utility, misses) = (Named(missile), new List<string>());
        for (var height = -4f; height <= 2; height += 0.25f)
        {
            for (var distance = 0.4f; distance <= utility.distanceCount - 1; distance += 0.3f)
            {
                var direction = new Vector3(MathF.Cos(distance * 9), 0, MathF.Sin(distance * 9));
                var target = direction * distance + Vector3.UnitY * height;
                var shot = utility.Sample(target);
                Assert.True(shot.valid, $"No shot for {distance:0.0} ahead, {height:0.0} up");
                var miss = Fly(shot.startVelocity, utility.projectileSettings, target);
                if (miss > hit) misses.Add($"{distance:0.0} ahead, {height:0.0} up: {miss:0.00}");
            }
        }
        Assert.True(misses.Count == 0, string.Join("\n", misses));
    }

    /// <returns>How far the missile misses the target.</returns>
    static float Fly(Vector3 velocity, ProjectileSettings settings, Vector3 target)
    {
        var flight = new ProjectileState(velocity, settings);
        var nearest = float.MaxValue;
        for (var time = 0f; time < 2; time += Time.PhysicsStep)
        {
            var before = flight.position;
            flight.Step();
            nearest = Math.Min(nearest, Vector3.Distance(target, VectorUtility.ClosestPointOnSegment(before, flight.position, target)));
        }
        return nearest;
    }

    [Fact]
    public void Nothing_is_known_beyond_the_farthest_the_highest_and_the_lowest_target()
    {
        var arrow = Flights.arrow;
        Assert.True(arrow.Sample(new(0, -5, 5)).valid);
        Assert.True(arrow.Sample(new(0, 2, 5)).valid);
        Vector3[] beyond = [new(0, 0, 5.01f), new(1, 2.01f, 1), new(1, -5.01f, 1), new(float.NaN, 0, 0)];
        Assert.All(beyond, target => Assert.False(arrow.Sample(target).valid));
        Assert.Equal(5.5f, arrow.maxRange);
        Assert.Equal(Vector4.Zero, arrow.SampleVector(new(9, 0, 0), TrajectoryAttribute.StartVelocity));
    }

    [Fact]
    public void Somebody_straight_below_is_shot_at_ahead()
    {
        var shot = Flights.arrow.Sample(new(0, -2, 0), forward: Vector3.UnitX);
        Assert.True(shot.valid);
        Assert.Equal(Vector2.UnitX, shot.dirXZ);
        Assert.True(float.IsFinite(shot.startVelocity.Length()));
    }

    [Fact]
    public void Between_a_shot_that_can_be_used_and_one_that_cannot_the_nearer_one_decides()
    {
        var utility = new TrajectoryUtility { distanceCount = 2, minHeight = 0, maxHeight = 2 };
        var usable = new TrajectoryUtility.Attributes(new(2, 4)) { impactTime = 1, validity = 1 };
        utility.trajectories =
            [.. Enumerable.Range(0, 4).Select(i => new TrajectoryUtility.Trajectory(new(i % 2, i / 2, 0), i % 2 == 0 ? usable : default))];
        Assert.True(utility.Sample(new(0.4f, 0.5f, 0)).valid);
        Assert.False(utility.Sample(new(0.5f, 0.5f, 0)).valid);
        Assert.False(utility.Sample(new(0.6f, 0.5f, 0)).valid);
    }

    [Theory]
    [InlineData(-3, 4, 3, 4)]
    [InlineData(0.3f, 0.4f, 0.6f, 0.8f)]
    [InlineData(30, 40, 6, 8)]
    public void Nobody_shoots_backwards_too_fast_or_too_slowly(float x, float y, float clampedX, float clampedY) =>
        Assert.Equal(new(clampedX, clampedY, 0),
            TrajectoryUtility.Trajectory.ClampVelocity(new(x, y, 0), new() { minSpeed = 1, maxSpeed = 10 }), new Near(0.001f));

    [Theory]
    [InlineData(0, 5, 0, -5)]    // straight up and down again
    [InlineData(3, 1, 3, 1)]    // as if nothing pulled the missile down
    public void A_shot_without_a_corner_on_its_way_has_a_mid_point_all_the_same(float x, float y, float impactX, float impactY)
    {
        var settings = new ProjectileSettings { startOffset = 0, gravity = 0 };
        var shot = new TrajectoryUtility.Attributes(new(x, y)) { impactVelocity = new(impactX, impactY), impactTime = 1 };
        new TrajectoryUtility.Trajectory(new(x, y, 0), shot).ComputeMidPoint(ref shot, settings);
        Assert.Equal(new(x / 2, y / 2, 0), shot.midPoint.WithZ(), new Near(0.1f));
    }
}
