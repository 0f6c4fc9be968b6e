namespace Engine;

/// <summary>A box along the axes of its space. Its faces belong to it.</summary>
public readonly record struct Box(Vector3 Centre, Vector3 HalfSize)
{
    public static Box Between(Vector3 a, Vector3 b) => new((a + b) / 2, Vector3.Abs(b - a) / 2);

    public static Box Around(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty) return default;
        Vector3 min = points[0], max = points[0];
        foreach (var point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return Between(min, max);
    }

    public Vector3 Min => Centre - HalfSize;
    public Vector3 Max => Centre + HalfSize;
    public Vector3 Size => HalfSize * 2;

    public bool Contains(Vector3 point)
    {
        var away = Vector3.Abs(point - Centre);
        return away.X <= HalfSize.X && away.Y <= HalfSize.Y && away.Z <= HalfSize.Z;
    }

    public bool Intersects(Box other)
    {
        var away = Vector3.Abs(other.Centre - Centre);
        var reach = HalfSize + other.HalfSize;
        return away.X <= reach.X && away.Y <= reach.Y && away.Z <= reach.Z;
    }

    public Vector3 ClosestPoint(Vector3 point) => Vector3.Clamp(point, Min, Max);

    public Box Including(Vector3 point) => Between(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public Box Including(Box other) => Between(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public Box Grown(float by) => new(Centre, HalfSize + new Vector3(by));

    /// <summary>The box along the axes around this one after <paramref name="matrix"/>.</summary>
    public Box Through(Matrix4x4 matrix)
    {
        var half = Vector3.Abs(new Vector3(matrix.M11, matrix.M12, matrix.M13)) * HalfSize.X
                 + Vector3.Abs(new Vector3(matrix.M21, matrix.M22, matrix.M23)) * HalfSize.Y
                 + Vector3.Abs(new Vector3(matrix.M31, matrix.M32, matrix.M33)) * HalfSize.Z;
        return new(Vector3.Transform(Centre, matrix), half);
    }
}
