namespace Varnhold.Skerrywar.ScriptAnimations;

/// <summary><see cref="LerpTowardsVector2"/> for a position in space that keeps to the plane z = 0.</summary>
[ByValue]
public sealed class LerpTowardsPlanar : ITargetAnimFuncs<Vector3>
{
    public static readonly LerpTowardsPlanar standard = new(20, 0.2f);

    public float lerp = 10, moveTowards = 0.2f;

    public LerpTowardsPlanar() { }

    public LerpTowardsPlanar(float lerp, float moveTowards) => (this.lerp, this.moveTowards) = (lerp, moveTowards);

    public Vector3 UpdateCurrent(Vector3 current, Vector3 target, float dt) =>
        Maths.MoveTowards(Maths.Lerp(target.XY(), current.XY(), MathF.Exp(-lerp * dt)), target.XY(), moveTowards * dt).WithZ();

    public bool ShouldTrigger(Vector3 current, Vector3 target) => Vector3.DistanceSquared(current, target) < 0.001f;

    public bool IsDone(Vector3 current, Vector3 target) => Vector3.DistanceSquared(current, target) < 0.00001f;
}
