namespace Varnhold.Skerrywar;

/// <summary>Turns what the player steers into a motion that gains and loses speed evenly.</summary>
[ByValue]
public sealed class SimpleLinearAccelerator
{
    /// <summary>Speed at full input, in units a second.</summary>
    public float maxSpeed = 540;

    /// <summary>Speed gained in a second while the input points ahead.</summary>
    public float acceleration = 720;

    /// <summary>Speed lost in a second while slowing down or turning round.</summary>
    public float deceleration = 1440;

    /// <summary>A slower motion stands still.</summary>
    public float minSpeed = 1;

    /// <summary>The speed asked for, −1 to 1 of <see cref="maxSpeed"/>. To be set each frame: standing still clears it.</summary>
    [NotCloned] public float input;

    public float velocity { get; private set; }

    /// <summary>Moves on. False if the motion stands still.</summary>
    /// <param name="delta">The way in this step.</param>
    public bool Step(float dt, out float delta)
    {
        var goal = maxSpeed * input;
        var speedsUp = input != 0 && Math.Abs(goal) > Math.Abs(velocity) && goal * velocity >= 0;
        velocity = Maths.MoveTowards(velocity, goal, (speedsUp ? acceleration : deceleration) * dt);
        delta = velocity * dt;
        if (Math.Max(Math.Abs(velocity), Math.Abs(goal)) > minSpeed) return true;
        Stop();
        delta = 0;
        return false;
    }

    public void Stop() => input = velocity = 0;
}
