using System.Globalization;

namespace Varnhold;

/// <summary>How a module stands: moved, turned by degrees, and scaled, where a negative scale mirrors it.</summary>
public record struct TransformSettings(Vector3 position, Vector3 scale, Vector3 rotation)
{
    public static TransformSettings identity => new(Vector3.Zero, Vector3.One, Vector3.Zero);

    /// <summary>Whether left and right are exchanged, so that triangles have to be turned round.</summary>
    public readonly bool mirrored => scale.X < 0 ^ scale.Y < 0 ^ scale.Z < 0;

    public readonly Quaternion quaternion => Maths.Euler(rotation);

    public readonly Matrix4x4 matrix => Maths.Pose(position, quaternion, scale);

    public readonly void ApplyTo(Transform transform)
    {
        transform.LocalPosition = position;
        transform.LocalRotation = quaternion;
        transform.LocalScale = scale;
    }

    public readonly string Describe() => $"t {Text(position)}, r {Text(rotation)}, s {Text(scale)}";

    static string Text(Vector3 v) => string.Create(CultureInfo.InvariantCulture, $"({v.X:F0}, {v.Y:F0}, {v.Z:F0})");
}
