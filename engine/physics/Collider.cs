namespace Engine;

/// <summary>The part of an object that rays and bodies meet. It follows the object's place, turn and scale.</summary>
/// <remarks>
/// Without a <see cref="RigidBody"/> on its object or above, it stands firm against the bodies, but may be moved at any
/// time and at little cost. An object may have several. Mirrored scales and negative sizes count like positive ones.
/// </remarks>
public abstract class Collider : Component
{
    static ulong count;

    internal readonly ulong id = ++count;
    readonly Action follow;
    Box bounds;
    int place = -1;
    bool stale;

    private protected Collider() => follow = Changed;

    /// <summary>Whether queries find the collider, but bodies pass through it.</summary>
    public bool Trigger { get; set; }

    /// <summary>The nearest running body on the object or above it, which carries it along.</summary>
    public RigidBody? Body { get; private set; }

    /// <summary>The box that the collider fills in the world, also while it is off.</summary>
    public Box Bounds
    {
        get
        {
            Refresh();
            return bounds;
        }
    }

    /// <summary>Asks this collider alone, also while it is off. A ray that starts inside does not hit.</summary>
    public bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float length = float.MaxValue)
    {
        Refresh();
        if (!Meets(new(Solid.Ball(origin, 0), direction), length, out hit)) return false;
        hit.Collider = this;
        return true;
    }

    /// <summary>Takes over the shape as it now is in the world, and gives its bounds.</summary>
    private protected abstract Box Measure();

    /// <summary>A calculation gone wrong may have sent a collider nowhere. It must not hide the others from queries.</summary>
    Box MeasureSafely()
    {
        var box = Measure();
        return float.IsFinite(Vector3.Dot(box.Centre, box.Centre) + Vector3.Dot(box.HalfSize, box.HalfSize)) ? box : default;
    }

    internal abstract bool Meets(in Sweep sweep, float length, out RayHit hit);

    internal abstract bool Contains(Vector3 point);

    /// <summary>To be called when anything changed that <see cref="Measure"/> reads.</summary>
    private protected void Changed()
    {
        if (stale || place < 0) return;
        stale = true;
        Colliders.moved.Add(this);
    }

    private protected void Reshape<T>(ref T part, T value)
    {
        part = value;
        Changed();
    }

    /// <summary>Brings shape, bounds and place among the others up to date.</summary>
    internal void Refresh()
    {
        if (place < 0) bounds = MeasureSafely();
        else if (stale)
        {
            PhysicsWorld.Disturb(this, bounds);
            bounds = MeasureSafely();
            stale = false;
            PhysicsWorld.Disturb(this, bounds);
            Colliders.tree.Move(place, bounds);
        }
    }

    private protected override void OnEntered()
    {
        bounds = MeasureSafely();
        place = Colliders.tree.Add(bounds, this);
        Transform.moved += follow;
        FindBody();
    }

    private protected override void OnLeft()
    {
        Transform.moved -= follow;
        Colliders.tree.Remove(place);
        place = -1;
        stale = false;
        PhysicsWorld.Disturb(this, bounds);
        Carry(null);
    }

    protected override void OnParentChanged()
    {
        if (IsRunning) FindBody();
    }

    /// <summary>Joins the nearest running body.</summary>
    internal void FindBody()
    {
        for (var at = Object; at is not null; at = at.Parent)
        {
            if (at.Get<RigidBody>() is not { IsRunning: true } body) continue;
            Carry(body);
            return;
        }
        Carry(null);
    }

    void Carry(RigidBody? body)
    {
        if (body == Body) return;
        if (this is SolidCollider solid)
        {
            Body?.solids.Remove(solid);
            body?.solids.Add(solid);
        }
        Body = body;
    }

    internal override void AfterCopy() => Changed();
}
