namespace Engine;

/// <summary>A ball, also on an object that is stretched: the longest side counts.</summary>
public sealed class SphereCollider : SolidCollider
{
    public float Radius { get; set => Reshape(ref field, value); } = 0.5f;

    private protected override Solid Place(Vector3 centre, Quaternion rotation, Vector3 scale) =>
        Solid.Ball(centre, Math.Abs(Radius) * Math.Max(scale.X, Math.Max(scale.Y, scale.Z)));
}
