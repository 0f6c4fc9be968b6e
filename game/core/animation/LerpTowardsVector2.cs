namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary><see cref="LerpTowards"/> for a place in the interface.</summary>
[ByValue]
public sealed class LerpTowardsVector2 : ITargetAnimFuncs<Vector2>
{
    public static readonly LerpTowardsVector2 standard = new(20, 0.2f);

    public float lerp = 10, moveTowards = 0.2f;

    public LerpTowardsVector2() { }

    public LerpTowardsVector2(float lerp, float moveTowards) => (this.lerp, this.moveTowards) = (lerp, moveTowards);

    public Vector2 UpdateCurrent(Vector2 current, Vector2 target, float dt) =>
        Maths.MoveTowards(Maths.Lerp(target, current, MathF.Exp(-lerp * dt)), target, moveTowards * dt);

    public bool ShouldTrigger(Vector2 current, Vector2 target) => Vector2.DistanceSquared(current, target) < 0.001f;

    public bool IsDone(Vector2 current, Vector2 target) => Vector2.DistanceSquared(current, target) < 0.00001f;
}
