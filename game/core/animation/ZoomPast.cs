namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary>Moves ever faster and stops dead on the target: for things that leave the picture.</summary>
[ByValue]
public sealed class ZoomPast : ITargetAnimFuncs<float>
{
    /// <summary>Speed gained per second and unit of distance.</summary>
    public float acceleration = 150;

    public float speed { get; private set; }

    public ZoomPast() { }

    public ZoomPast(float acceleration) => this.acceleration = acceleration;

    public float UpdateCurrent(float current, float target, float dt)
    {
        speed += (target - current) * acceleration * dt;
        return Maths.MoveTowards(current, target, Math.Abs(speed * dt));
    }

    public bool ShouldTrigger(float current, float target) => current == target;

    public bool IsDone(float current, float target) => current == target;

    public void OnActivate(float current, float target) => speed = 0;
}
