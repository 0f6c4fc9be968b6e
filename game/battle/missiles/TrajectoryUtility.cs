using InspectorExpressions;

namespace Varnhold.Skerrywar;

/// <summary>
/// Knows how to shoot one kind of missile. It holds the best shot for each target of a grid whose points lie a unit apart, far and near,
/// high and low.
/// </summary>
/// <remarks>
/// Finding a shot takes long, so it is done once for all, by <see cref="Refine"/>. In a battle, shots for other targets are mixed from the
/// known ones around them. A shot is described in its upright plane: x along the ground, y up.
/// </remarks>
public sealed partial class TrajectoryUtility : Component
{
    /// <summary>Rates a shot by its values.</summary>
    public sealed class CostFunction : ExpressionSerialized<CostFunction>
    {
        /// <param name="distance">By how much the shot misses.</param>
        /// <param name="speed">Speed at the end of the flight.</param>
        /// <param name="top">Height of the flight's highest point.</param>
        /// <param name="time">Seconds that the flight takes.</param>
        /// <param name="endX">Place of the target, with <paramref name="endY"/>.</param>
        /// <param name="velocityX">Velocity at the end, with <paramref name="velocityY"/>.</param>
        /// <param name="startX">Velocity at the start, with <paramref name="startY"/>.</param>
        [Evaluator]
        public float Evaluate(float distance, float speed, float top, float time, float endX, float endY, float velocityX, float velocityY,
            float startX, float startY) =>
            EvaluateFloat([distance, speed, top, time, endX, endY, velocityX, velocityY, startX, startY]);

        public bool Test(float distance, float speed, float top, float time, float endX, float endY, float velocityX, float velocityY,
            float startX, float startY) =>
            EvaluateBool([distance, speed, top, time, endX, endY, velocityX, velocityY, startX, startY]);
    }

    /// <summary>Added to the distance of the farthest target, since an enemy a little beyond it may come nearer.</summary>
    const float rangeMargin = 0.5f;

    /// <summary>Heights of the targets: from the first number up to the second, which is left out.</summary>
    public int minHeight = -5, maxHeight = 2;

    /// <summary>Number of targets at each height. The first one is straight above or below.</summary>
    public int distanceCount = 5;

    /// <summary>Cost of a shot: the lower, the better.</summary>
    public CostFunction costFunction = new();

    /// <summary>Says whether a shot can be used; 1 is yes.</summary>
    public CostFunction validFunction = new();

    public ProjectileSettings projectileSettings = new();

    /// <summary>The shots height by height, the lowest first.</summary>
    public Trajectory[] trajectories = [];

    /// <summary>Distance beyond which targets need not be looked at.</summary>
    public float maxRange;

    int rows => maxHeight - minHeight;

    // Working the shots out

    /// <summary>Makes a first guess for each target.</summary>
    /// <param name="chance">The source of chance of whoever works the shots out, perhaps on another thread.</param>
    public void Init(Chance chance)
    {
        trajectories = new Trajectory[distanceCount * rows];
        for (var i = 0; i < trajectories.Length; i++)
            trajectories[i] = new(new(i % distanceCount, i / distanceCount + minHeight, 0), projectileSettings, this, chance);
    }

    /// <summary>Tries by chance to find a better shot for each target.</summary>
    public void Refine()
    {
        if (costFunction.Compile() is not null || validFunction.Compile() is not null) return;
        foreach (var trajectory in trajectories) trajectory.Refine(projectileSettings, this);
        MeasureRange();
    }

    public void MeasureRange()
    {
        maxRange = 0;
        foreach (var trajectory in trajectories)
            maxRange = Math.Max(maxRange, rangeMargin + (trajectory.valid ? trajectory.end.X : 0));
    }

    // Looking them up

    /// <summary>The shot for a target.</summary>
    /// <param name="offset">The target, seen from where the missile is shot.</param>
    /// <param name="forward">The direction of a shot at a target straight above or below.</param>
    /// <returns>The shot; it is not valid if the target is out of reach.</returns>
    public TrajectorySample Sample(Vector3 offset, Vector3 forward = default)
    {
        var (row, distance) = (offset.Y - minHeight, offset.GroundLength());
        if (!(row >= 0 && row <= rows - 1 && distance <= distanceCount - 1)) return default;
        var (column0, row0) = ((int)distance, (int)row);
        var (column1, row1) = ((int)MathF.Ceiling(distance), (int)MathF.Ceiling(row));
        var (x, y) = (distance - column0, row - row0);
        var low = CellAttributes(column0, row0) * (1 - x) + CellAttributes(column1, row0) * x;
        var high = CellAttributes(column0, row1) * (1 - x) + CellAttributes(column1, row1) * x;
        return new(DirectionOf(offset, forward), low * (1 - y) + high * y);
    }

    static Vector2 DirectionOf(Vector3 offset, Vector3 forward)
    {
        var way = offset.ToGround2D().Normalised();
        if (way.Equals(Vector2.Zero)) way = forward.ToGround2D().Normalised();
        return way.Equals(Vector2.Zero) ? Vector2.UnitY : way;
    }

    /// <summary>Seconds until a missile hits the target; 0 if that is out of reach.</summary>
    public float ImpactTime(Vector3 offset) => Sample(offset).impactTime;

    public Attributes CellAttributes(int column, int row) => trajectories[column + distanceCount * row].attributes;

    /// <returns>The attribute, then 1, then 1 if the shot is valid. All are zero for a target that is not on the grid.</returns>
    public Vector4 CellAttribute(int column, int row, TrajectoryAttribute attribute)
    {
        if (column < 0 || column >= distanceCount || row < 0 || row >= rows) return default;
        var attributes = CellAttributes(column, row);
        return new(attributes.Get(attribute), 1, attributes.valid ? 1 : 0);
    }

    /// <summary>One attribute of a shot, also for targets a little beyond the grid.</summary>
    /// <param name="height">Height above the lowest target of the grid.</param>
    /// <returns>The attribute, 0, and how valid the shot is. All are zero if it is hardly valid.</returns>
    public Vector4 SampleAttribute(float distance, float height, TrajectoryAttribute attribute)
    {
        var (column, row) = ((int)MathF.Floor(distance), (int)MathF.Floor(height));
        var (x, y) = (distance - column, height - row);
        var sum = CellAttribute(column, row, attribute) * ((1 - x) * (1 - y)) + CellAttribute(column + 1, row, attribute) * (x * (1 - y))
            + CellAttribute(column, row + 1, attribute) * ((1 - x) * y) + CellAttribute(column + 1, row + 1, attribute) * (x * y);
        return sum.W < 0.5f ? default : new(sum.X / sum.Z, sum.Y / sum.Z, 0, sum.W / sum.Z);
    }

    /// <summary>One attribute of a shot, turned towards a target in the world.</summary>
    /// <returns>The attribute, and how valid the shot is.</returns>
    public Vector4 SampleVector(Vector3 offset, TrajectoryAttribute attribute)
    {
        var value = SampleAttribute(offset.GroundLength(), offset.Y - minHeight, attribute);
        return new(Ballistics.FromPlanar(new(value.X, value.Y), offset), value.W);
    }
}
