namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary>Moves quickly at first, then ever slower, with a small steady speed that brings the value to its end.</summary>
[ByValue]
public sealed class LerpTowards : ITargetAnimFuncs<float>
{
    public static readonly LerpTowards standard = new(14, 0.2f);

    /// <summary>How fast the distance melts, per second.</summary>
    public float lerp = 10;

    /// <summary>Steady speed on top, in units per second.</summary>
    public float moveTowards = 0.2f;

    public LerpTowards() { }

    public LerpTowards(float lerp, float moveTowards) => (this.lerp, this.moveTowards) = (lerp, moveTowards);

    public float UpdateCurrent(float current, float target, float dt) =>
        Maths.MoveTowards(Maths.Lerp(target, current, MathF.Exp(-lerp * dt)), target, moveTowards * dt);

    public bool ShouldTrigger(float current, float target) => Math.Abs(current - target) < 0.01f;

    public bool IsDone(float current, float target) => Math.Abs(current - target) < 0.001f;
}
