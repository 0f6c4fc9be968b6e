namespace Varnhold.Skerrywar;

/// <summary>Glides to a target: speeds up evenly and slows down before it arrives.</summary>
[ByValue]
public sealed class SimpleLinearSeeker
{
    public enum SeekMode
    {
        continuous = 0,

        /// <summary>Degrees, by the shorter way round.</summary>
        angle = 1,
    }

    public SeekMode mode;

    /// <summary>In units a second.</summary>
    public float maxSeekVelocity = 720, minSeekVelocity = 5;

    /// <summary>In units a second and second.</summary>
    public float acceleration = 720;

    /// <summary>From here on it slows down.</summary>
    public float decelerationDist = 15;

    /// <summary>Nearer than this, it has arrived.</summary>
    public float maxError = 0.5f;

    public float target, position;

    public float speed { get; private set; }

    public bool IsSettled => Math.Abs(Difference(position, target)) < maxError;

    public float Difference(float from, float to) => mode == SeekMode.angle ? Maths.DeltaAngle(from, to) : to - from;

    /// <summary>Whether it moves. It does not close the last gap of less than <see cref="maxError"/>.</summary>
    public bool Step(float dt)
    {
        if (IsSettled)
        {
            Stop();
            return false;
        }
        var cap = Maths.Lerp(minSeekVelocity, maxSeekVelocity, Math.Abs(Difference(position, target)) / decelerationDist);
        speed = Maths.MoveTowards(speed, maxSeekVelocity, acceleration * dt);
        speed = Math.Max(Math.Min(speed, cap), minSeekVelocity);
        position = MoveToward(position, target, speed * dt);
        return true;
    }

    public float MoveToward(float from, float to, float maxDelta)
    {
        var way = Difference(from, to);
        return Math.Abs(way) <= maxDelta ? to : from + Math.Sign(way) * maxDelta;
    }

    /// <summary>Stays where it is.</summary>
    public void Stop()
    {
        speed = 0;
        target = position;
    }

    /// <summary>Stops if it is on its way in the other direction.</summary>
    public void CancelIfOpposed(float direction)
    {
        if (!IsSettled && Difference(position, target) * direction < 0) Stop();
    }
}
