namespace Engine;

/// <summary>A rod with round ends, upright or along the object's forward direction.</summary>
public sealed class CapsuleCollider : SolidCollider
{
    public float Radius { get; set => Reshape(ref field, value); } = 0.5f;

    /// <summary>The rod's length from end to end. If it is shorter than twice the radius, the capsule is a ball.</summary>
    public float Height { get; set => Reshape(ref field, value); } = 2;

    /// <summary>Whether the rod lies along z instead of standing along y, like the hull of a ship.</summary>
    public bool Lying { get; set => Reshape(ref field, value); }

    private protected override Solid Place(Vector3 centre, Quaternion rotation, Vector3 scale)
    {
        var (along, across) = Lying ? (scale.Z, scale.Y) : (scale.Y, scale.Z);
        var radius = Math.Abs(Radius) * Math.Max(scale.X, across);
        var half = Math.Max(Math.Abs(Height) * along / 2 - radius, 0);
        return new(centre, rotation, Lying ? new(0, 0, half) : new(0, half, 0), radius);
    }
}
