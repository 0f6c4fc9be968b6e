namespace Engine;

/// <summary>A place and a turn.</summary>
readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static Pose Between(Pose a, Pose b, float t) =>
        new(Maths.Lerp(a.Position, b.Position, t), Quaternion.Slerp(a.Rotation, b.Rotation, t));

    public bool Near(Pose other) => Position.Near(other.Position) && Rotation.AsVector4().Near(other.Rotation.AsVector4());
}
