namespace Varnhold.Skerrywar;

/// <summary>
/// The flight of a thrown thing in game time. It collides with nothing: whoever has thrown it decides what happens at its end.
/// </summary>
public sealed class BallisticFlight
{
    Vector3 startPosition;
    float flightTime, gravity;

    /// <summary>The thing's place as of the last <see cref="Advance"/>.</summary>
    public Vector3 Position { get; private set; }

    public Vector3 InitialVelocity { get; set; }

    public double StartTime { get; private set; }

    public float Elapsed => (float)(Time.Now - StartTime);

    public float RemainingTime => Math.Max(flightTime - Elapsed, 0);

    public bool IsFinished => flightTime <= Elapsed;

    /// <summary>Starts a flight. If there is no way to the target, the last one goes on.</summary>
    /// <param name="gravity">Acceleration upwards, so it is below 0.</param>
    public void Launch(Vector3 start, Vector3 target, float gravity, IProjectileSolver solver)
    {
        var way = target - start;
        if (!solver.SolveProjectile(Ballistics.ToPlanar(way), gravity, out var velocity, out var time)) return;
        InitialVelocity = Ballistics.FromPlanar(velocity, way);
        startPosition = Position = start;
        (flightTime, this.gravity, StartTime) = (time, gravity, Time.Now);
    }

    /// <summary>Moves the thing on. It flies on beyond the target if nobody stops it.</summary>
    public void Advance() => Position = startPosition + Ballistics.PositionAtTime(InitialVelocity, gravity, Elapsed);
}
