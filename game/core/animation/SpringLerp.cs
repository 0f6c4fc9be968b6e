namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary>Swings past the target and back until it rests there.</summary>
[ByValue]
public sealed class SpringLerp : ITargetAnimFuncs<float>
{
    /// <summary>Stiffness: speed gained per second and unit of distance.</summary>
    public float acceleration = 150;

    /// <summary>Share of the speed lost in a second.</summary>
    public float decelerration = 10;

    public float speed { get; private set; }

    public SpringLerp() { }

    public SpringLerp(float acceleration, float decelerration) => (this.acceleration, this.decelerration) = (acceleration, decelerration);

    public float UpdateCurrent(float current, float target, float dt)
    {
        var undamped = speed + (target - current) * acceleration * dt;
        speed = undamped - decelerration * undamped * dt;
        current = Maths.MoveTowards(current + undamped * dt, target, 0.1f * dt);
        return Maths.Lerp(current, target, dt);
    }

    public bool ShouldTrigger(float current, float target) => Math.Abs(current - target) < 0.01f;

    public bool IsDone(float current, float target) => Math.Abs(current - target) < 0.0001f && Math.Abs(speed) < 0.0001f;

    public void OnActivate(float current, float target) => speed = 0;
}
