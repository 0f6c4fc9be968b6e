namespace Engine;

/// <summary>Where an object is: its pose below its parent, and what that makes in the world.</summary>
public class Transform : Component
{
    [Cloned] private protected Vector3 localPosition;
    [Cloned] Quaternion localRotation = Quaternion.Identity;
    [Cloned] Vector3 localScale = Vector3.One;
    Matrix4x4 matrix = Matrix4x4.Identity;
    bool stale;
    List<Action>? listeners;    // a list, since the colliders of arrows join and leave it all the time

    /// <summary>Told at the first change of the world pose after somebody has read it: colliders follow their objects by this.</summary>
    internal event Action moved
    {
        add => (listeners ??= []).Add(value);
        remove => listeners?.Remove(value);
    }

    public Transform? Parent => Object.Parent?.Transform;

    public virtual Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            localPosition = value;
            MarkMoved();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            localRotation = value;
            MarkMoved();
        }
    }

    /// <summary>Degrees about x, y and z, applied in the order z, x, y.</summary>
    public Vector3 LocalEuler
    {
        get => localRotation.ToEuler();
        set => LocalRotation = Maths.Euler(value);
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            localScale = value;
            MarkMoved();
        }
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = Parent is { } parent ? parent.InverseTransformPoint(value) : value;
    }

    public Quaternion Rotation
    {
        get => Parent is { } parent ? parent.Rotation * localRotation : localRotation;
        set => LocalRotation = Parent is { } parent ? Quaternion.Conjugate(parent.Rotation) * value : value;
    }

    public Vector3 Euler
    {
        get => Rotation.ToEuler();
        set => Rotation = Maths.Euler(value);
    }

    /// <summary>The scale in the world along the own axes; negative where mirrored. Exact unless turned and stretched mix.</summary>
    public Vector3 WorldScale
    {
        get
        {
            var m = WorldMatrix;
            var r = Rotation;
            return new(
                Vector3.Dot(new(m.M11, m.M12, m.M13), Vector3.Transform(Vector3.UnitX, r)),
                Vector3.Dot(new(m.M21, m.M22, m.M23), Vector3.Transform(Vector3.UnitY, r)),
                Vector3.Dot(new(m.M31, m.M32, m.M33), Vector3.Transform(Vector3.UnitZ, r)));
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>Takes local points into the world. Its rows are right, up, forward and translation.</summary>
    public Matrix4x4 WorldMatrix
    {
        get
        {
            if (stale) RefreshMatrix();
            return matrix;
        }
    }

    /// <summary>Takes world points into the own space. An axis scaled to nothing gives 0 there.</summary>
    public Matrix4x4 InverseMatrix
    {
        get
        {
            var origin = InverseTransformPoint(Vector3.Zero);
            var x = InverseTransformPoint(Vector3.UnitX) - origin;
            var y = InverseTransformPoint(Vector3.UnitY) - origin;
            var z = InverseTransformPoint(Vector3.UnitZ) - origin;
            return new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, origin.X, origin.Y, origin.Z, 1);
        }
    }

    public Vector3 TransformPoint(Vector3 local) => Vector3.Transform(local, WorldMatrix);

    /// <summary>Takes a vector into the world: turned and scaled, not moved.</summary>
    public Vector3 TransformVector(Vector3 local) => Vector3.TransformNormal(local, WorldMatrix);

    /// <summary>Takes a direction into the world: turned only.</summary>
    public Vector3 TransformDirection(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 InverseTransformPoint(Vector3 world)
    {
        if (Parent is { } parent) world = parent.InverseTransformPoint(world);
        return Unscale(Vector3.Transform(world - localPosition, Quaternion.Conjugate(localRotation)));
    }

    public Vector3 InverseTransformVector(Vector3 world)
    {
        if (Parent is { } parent) world = parent.InverseTransformVector(world);
        return Unscale(Vector3.Transform(world, Quaternion.Conjugate(localRotation)));
    }

    public Vector3 InverseTransformDirection(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    public void SetPose(Vector3 position, Quaternion rotation)
    {
        Position = position;
        Rotation = rotation;
    }

    internal (Vector3 Position, Quaternion Rotation, Vector3 Scale) WorldPose
    {
        get => (Position, Rotation, WorldScale);
        set
        {
            Position = value.Position;
            Rotation = value.Rotation;
            LocalScale = Parent is { } parent ? Divide(value.Scale, parent.WorldScale) : value.Scale;
        }
    }

    internal override void AfterCopy() => MarkMoved();

    internal virtual void ParentChanged() => MarkMoved();

    internal virtual void ChildOrderChanged() { }

    /// <summary>Below a stale transform all others are stale already, so the walk ends there.</summary>
    private protected void MarkMoved()
    {
        if (stale) return;
        stale = true;
        for (var i = 0; i < listeners?.Count; i++) listeners[i]();
        if (Object is null) return;
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++) children[i].Transform.MarkMoved();
    }

    void RefreshMatrix()
    {
        var local = Matrix4x4.CreateFromQuaternion(localRotation);
        matrix = new(
            local.M11 * localScale.X, local.M12 * localScale.X, local.M13 * localScale.X, 0,
            local.M21 * localScale.Y, local.M22 * localScale.Y, local.M23 * localScale.Y, 0,
            local.M31 * localScale.Z, local.M32 * localScale.Z, local.M33 * localScale.Z, 0,
            localPosition.X, localPosition.Y, localPosition.Z, 1);
        if (Parent is { } parent) matrix *= parent.WorldMatrix;
        stale = false;
    }

    Vector3 Unscale(Vector3 v) => Divide(v, localScale);

    static Vector3 Divide(Vector3 v, Vector3 by) =>
        new(by.X == 0 ? 0 : v.X / by.X, by.Y == 0 ? 0 : v.Y / by.Y, by.Z == 0 ? 0 : v.Z / by.Z);
}
