namespace Varnhold.Skerrywar;

/// <summary>Glides to a target: speeds up evenly and slows down before it arrives.</summary>
[ByValue]
public sealed class SimpleLinearSeeker
{
    public enum SeekMode
    {
        continuous = 0,

        /// <summary>The value is an angle in degrees, and goes by the shorter way round.</summary>
        angle = 1,
    }

    public SeekMode mode;

    /// <summary>Speed of the motion, in units a second: at most and at least.</summary>
    public float maxSeekVelocity = 720, minSeekVelocity = 5;

    /// <summary>Speed gained in a second.</summary>
    public float acceleration = 720;

    /// <summary>Distance from the target at which the motion begins to slow down.</summary>
    public float decelerationDist = 15;

    /// <summary>Distance from the target at which the motion has arrived.</summary>
    public float maxError = 0.5f;

    public float target, position;

    public float speed { get; private set; }

    public bool IsSettled => Math.Abs(Difference(position, target)) < maxError;

    public float Difference(float from, float to) => mode == SeekMode.angle ? Maths.DeltaAngle(from, to) : to - from;

    /// <summary>Moves on. False if the motion stands still. The last gap of less than <see cref="maxError"/> stays open.</summary>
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

    /// <summary>Ends the motion where it is.</summary>
    public void Stop()
    {
        speed = 0;
        target = position;
    }

    /// <summary>Ends the motion if it goes in the other direction.</summary>
    public void CancelIfOpposed(float direction)
    {
        if (!IsSettled && Difference(position, target) * direction < 0) Stop();
    }
}
