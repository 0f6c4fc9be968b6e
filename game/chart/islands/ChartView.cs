namespace Varnhold.Skerrywar.UI;

/// <summary>How islands are seen on the chart: from the side from which players first see them, and as steeply from above.</summary>
static class ChartView
{
    const float yaw = MathF.PI / 4;

    static readonly float rise = MathF.Cos(WorldConstants.viewAngle * Maths.DegreesToRadians);
    static readonly float depth = MathF.Sin(WorldConstants.viewAngle * Maths.DegreesToRadians);

    /// <summary>Ways along the ground: to the right, and away from the eye.</summary>
    public static Vector2 right { get; } = new(MathF.Cos(yaw), -MathF.Sin(yaw));

    public static Vector2 away { get; } = new(MathF.Sin(yaw), MathF.Cos(yaw));

    public static Vector2 Of(Vector2 place, float height) =>
        new(Vector2.Dot(place, right), Vector2.Dot(place, away) * depth + height * rise);

    public static Vector2 Of(Vector3 place) => Of(place.ToGround2D(), place.Y);

    /// <summary>Lays what was drawn from above onto level ground.</summary>
    public static Matrix3x2 Ground(float height) => new(right.X, away.X * depth, right.Y, away.Y * depth, 0, height * rise);
}
