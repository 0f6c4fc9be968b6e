namespace Engine;

public sealed class BoxCollider : SolidCollider
{
    /// <summary>The box from edge to edge, in the object's own space.</summary>
    public Vector3 Size { get; set => Reshape(ref field, value); } = Vector3.One;

    private protected override Solid Place(Vector3 centre, Quaternion rotation, Vector3 scale) =>
        new(centre, rotation, Vector3.Abs(Size) * scale / 2, 0);
}
