namespace Varnhold.Skerrywar;

/// <summary>A throw in game time. It meets nothing: whoever has thrown it says what happens at its end.</summary>
public sealed class BallisticFlight
{
    Vector3 startPosition;
    float flightTime, gravity;

    /// <summary>As of the last <see cref="Advance"/>.</summary>
    public Vector3 Position { get; private set; }

    public Vector3 InitialVelocity { get; set; }

    public double StartTime { get; private set; }

    public float Elapsed => (float)(Time.Now - StartTime);

    public float RemainingTime => Math.Max(flightTime - Elapsed, 0);

    public bool IsFinished => flightTime <= Elapsed;

    /// <summary>Where there is no way to the target, the flight before goes on.</summary>
    /// <param name="gravity">Below 0.</param>
    public void Launch(Vector3 start, Vector3 target, float gravity, IProjectileSolver solver)
    {
        var way = target - start;
        if (!solver.SolveProjectile(Ballistics.ToPlanar(way), gravity, out var velocity, out var time)) return;
        InitialVelocity = Ballistics.FromPlanar(velocity, way);
        startPosition = Position = start;
        (flightTime, this.gravity, StartTime) = (time, gravity, Time.Now);
    }

    /// <summary>Goes on beyond the target if nobody stops it.</summary>
    public void Advance() => Position = startPosition + Ballistics.PositionAtTime(InitialVelocity, gravity, Elapsed);
}
