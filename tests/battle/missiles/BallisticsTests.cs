using Varnhold.Skerrywar;

namespace Tests.Battle;

public sealed class BallisticsTests : IDisposable
{
    const float gravity = -9.81f;

    readonly HeightBasedProjectileSolver solver = new();

    public BallisticsTests()
    {
        GameLoop.Reset();
        _ = new SceneObject("Solver") { solver };
    }

    public void Dispose() => GameLoop.Reset();

    [Theory]
    [InlineData(HeightBasedProjectileSolver.PeakReference.AboveHighest, -2, 1)]
    [InlineData(HeightBasedProjectileSolver.PeakReference.AboveHighest, 2, 3)]
    [InlineData(HeightBasedProjectileSolver.PeakReference.AboveTarget, -0.5f, 0.5f)]
    [InlineData(HeightBasedProjectileSolver.PeakReference.AboveTarget, -3, 0)]
    [InlineData(HeightBasedProjectileSolver.PeakReference.AboveLaunch, 0.5f, 1)]
    [InlineData(HeightBasedProjectileSolver.PeakReference.AboveLaunch, 2, 2)]    // the throw rises as high as it has to
    public void A_throw_passes_its_peak_and_lands_on_its_target(HeightBasedProjectileSolver.PeakReference from, float height, float peak)
    {
        solver.peakMeasuredFrom = from;
        Assert.True(solver.SolveProjectile(new(3, height), gravity, out var velocity, out var time));
        var apex = Ballistics.PositionAtTime(velocity, gravity, Ballistics.TimeToApex(velocity.Y, gravity));
        Assert.Equal(peak, apex.Y, 0.001f);
        var end = Ballistics.PositionAtTime(velocity, gravity, time);
        Assert.Equal(3, end.X, 0.001f);
        Assert.Equal(height, end.Y, 0.001f);
    }

    [Fact]
    public void The_lowest_speed_is_found_between_flat_and_steep()
    {
        Assert.True(Ballistics.FindLowestSpeedAngle(new Vector2(4, 0), 0, MathF.PI, 0.01f, gravity, out var angle, out var speedSquared));
        Assert.Equal(MathF.PI / 4, angle, 0.02f);
        Assert.Equal(4 * -gravity, speedSquared, 0.1f);
        Assert.False(Ballistics.SpeedSquaredForAngle(new Vector2(2, 2), MathF.PI / 4, gravity, out _), "it lies on the line of the throw");
    }

    [Fact]
    public void A_flight_takes_game_time_and_ends_on_its_target()
    {
        var flight = new BallisticFlight();
        flight.Launch(new(1, 2, 3), new(1, 0, 6), gravity, solver);
        Assert.False(flight.IsFinished);
        while (!flight.IsFinished)
        {
            GameLoop.Frame(1 / 60.0);
            flight.Advance();
        }
        Assert.InRange(Vector3.Distance(flight.Position, new(1, 0, 6)), 0, 0.15f);
        Assert.Equal(0, flight.RemainingTime);
    }
}
