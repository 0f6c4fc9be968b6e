namespace Engine;

/// <summary>A collider without dents, which also has an inside.</summary>
public abstract class SolidCollider : Collider
{
    Solid solid;

    /// <summary>The shape as it is in the world at this moment.</summary>
    internal Solid Solid
    {
        get
        {
            Refresh();
            return solid;
        }
    }

    /// <summary>The middle, in the object's own space.</summary>
    public Vector3 Centre { get; set => Reshape(ref field, value); }

    /// <summary>The shape in the world, from the absolute scale along the object's axes.</summary>
    private protected abstract Solid Place(Vector3 centre, Quaternion rotation, Vector3 scale);

    private protected override Box Measure()
    {
        solid = Place(Transform.TransformPoint(Centre), Transform.Rotation, Vector3.Abs(Transform.WorldScale));
        return solid.Bounds;
    }

    internal override bool Meets(in Sweep sweep, float length, out RayHit hit) => sweep.Meets(solid, length, out hit);

    internal override bool Contains(Vector3 point) => solid.Contains(point);
}
