using InspectorExpressions;

namespace Varnhold.Skerrywar;

/// <summary>
/// Knows how to shoot one kind of missile: for targets a unit apart from each other, far and near, high and low, the shot that
/// hits best.
/// </summary>
/// <remarks>
/// Finding a shot takes long, so it is done once for all, by <see cref="Refine"/>. In a battle, whoever shoots asks for what
/// lies between the known ones. A shot is described in its upright plane: x along the ground, y up.
/// </remarks>
public sealed partial class TrajectoryUtility : Component
{
    /// <summary>Rates a shot.</summary>
    public sealed class CostFunction : ExpressionSerialized<CostFunction>
    {
        /// <param name="distance">By how much it misses.</param>
        /// <param name="speed">At the end.</param>
        /// <param name="top">How high it gets.</param>
        /// <param name="time">In seconds.</param>
        /// <param name="endX">The target, and <paramref name="endY"/>.</param>
        /// <param name="velocityX">At the end, and <paramref name="velocityY"/>.</param>
        /// <param name="startX">The velocity at which it sets off, and <paramref name="startY"/>.</param>
        [Evaluator]
        public float Evaluate(float distance, float speed, float top, float time, float endX, float endY, float velocityX, float velocityY,
            float startX, float startY) =>
            EvaluateFloat([distance, speed, top, time, endX, endY, velocityX, velocityY, startX, startY]);

        public bool Test(float distance, float speed, float top, float time, float endX, float endY, float velocityX, float velocityY,
            float startX, float startY) =>
            EvaluateBool([distance, speed, top, time, endX, endY, velocityX, velocityY, startX, startY]);
    }

    /// <summary>Added to the farthest target: who stands a little beyond it may come nearer.</summary>
    const float rangeMargin = 0.5f;

    /// <summary>Heights of the targets, from the lowest up to but without the last.</summary>
    public int minHeight = -5, maxHeight = 2;

    /// <summary>Targets of each height, the first straight above or below.</summary>
    public int distanceCount = 5;

    /// <summary>What makes a good shot: the less the better.</summary>
    public CostFunction costFunction = new();

    /// <summary>What makes one that can be used at all: 1 is yes.</summary>
    public CostFunction validFunction = new();

    public ProjectileSettings projectileSettings = new();

    /// <summary>Height by height, the lowest first.</summary>
    public Trajectory[] trajectories = [];

    /// <summary>How far away a target is worth a look.</summary>
    public float maxRange;

    int rows => maxHeight - minHeight;

    // Working the shots out

    /// <summary>Makes a first guess for each target.</summary>
    /// <param name="chance">Of whoever works it out, perhaps aside.</param>
    public void Init(Chance chance)
    {
        trajectories = new Trajectory[distanceCount * rows];
        for (var i = 0; i < trajectories.Length; i++)
            trajectories[i] = new(new(i % distanceCount, i / distanceCount + minHeight, 0), projectileSettings, this, chance);
    }

    /// <summary>Tries to do better for each target, by chance.</summary>
    public void Refine()
    {
        if (costFunction.Compile() is not null || validFunction.Compile() is not null) return;
        foreach (var trajectory in trajectories) trajectory.Refine(projectileSettings, this);
        MeasureRange();
    }

    public void MeasureRange()
    {
        maxRange = rangeMargin;
        foreach (var trajectory in trajectories)
            if (trajectory.valid) maxRange = Math.Max(maxRange, trajectory.end.X + rangeMargin);
    }

    // Looking them up

    /// <summary>The shot for a target.</summary>
    /// <param name="offset">From where it is shot.</param>
    /// <param name="forward">Where to turn for a target straight above or below.</param>
    /// <returns>No valid one if the target is out of reach.</returns>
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

    /// <summary>In seconds; 0 if the target is out of reach.</summary>
    public float ImpactTime(Vector3 offset) => Sample(offset).impactTime;

    public Attributes CellAttributes(int column, int row) => trajectories[column + distanceCount * row].attributes;

    /// <returns>The attribute, 1, and 1 if the shot is valid. All zero for a target that is none of the known ones.</returns>
    public Vector4 CellAttribute(int column, int row, TrajectoryAttribute attribute)
    {
        if (column < 0 || column >= distanceCount || row < 0 || row >= rows) return default;
        var attributes = CellAttributes(column, row);
        return new(attributes.Get(attribute), 1, attributes.valid ? 1 : 0);
    }

    /// <summary>One attribute alone, also a little beyond the known targets.</summary>
    /// <param name="height">Above the lowest known target.</param>
    /// <returns>The attribute, 0, and how valid it is. All zero if it is hardly valid.</returns>
    public Vector4 SampleAttribute(float distance, float height, TrajectoryAttribute attribute)
    {
        var (column, row) = ((int)MathF.Floor(distance), (int)MathF.Floor(height));
        var (x, y) = (distance - column, height - row);
        var sum = CellAttribute(column, row, attribute) * ((1 - x) * (1 - y)) + CellAttribute(column + 1, row, attribute) * (x * (1 - y))
            + CellAttribute(column, row + 1, attribute) * ((1 - x) * y) + CellAttribute(column + 1, row + 1, attribute) * (x * y);
        return sum.W < 0.5f ? default : new(sum.X / sum.Z, sum.Y / sum.Z, 0, sum.W / sum.Z);
    }

    /// <summary>The same, turned towards a target in the world.</summary>
    /// <returns>The attribute, and how valid it is.</returns>
    public Vector4 SampleVector(Vector3 offset, TrajectoryAttribute attribute)
    {
        var value = SampleAttribute(offset.GroundLength(), offset.Y - minHeight, attribute);
        return new(Ballistics.FromPlanar(new(value.X, value.Y), offset), value.W);
    }
}
