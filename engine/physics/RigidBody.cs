namespace Engine;

/// <summary>Lets an object fall, fly and bump, together with the colliders on it and below.</summary>
/// <remarks>
/// With <see cref="Interpolate"/> the transform shows two things in turn: in physics steps where the body is, in all other
/// phases of a frame where it is drawn, which is between its last two steps. Setting the transform puts the body there
/// at once in either case; <see cref="MoveTo"/> takes it there in the course of the next step.
/// </remarks>
public sealed class RigidBody : Component
{
    internal readonly List<Collider> colliders = [];
    readonly Action follow;
    readonly List<(Collider Other, int Step)> touched = [];
    Vector3 velocity, angularVelocity;
    Pose before, now, shown;
    Pose? target;
    bool moved;

    /// <summary>What the solver has of it while it moves freely, and where the middle of its mass is from the object.</summary>
    internal Jitter2.Dynamics.RigidBody? free;
    Vector3 middle;
    int step;

    public RigidBody() => follow = () => moved = true;

    public float Mass { get; set; } = 1;

    /// <summary>The part of its speed that it loses in a second.</summary>
    public float Drag { get; set; }

    public bool UseGravity { get; set; } = true;

    /// <summary>In radians a second. Whatever turns it faster, this is what it gets.</summary>
    public float AngularSpeedLimit { get; set; } = 7;

    /// <summary>Draw it between its last two steps, so that it also moves smoothly while time runs slowly.</summary>
    public bool Interpolate { get; set; }

    /// <summary>Only the game moves it. A body that is made kinematic stops; a velocity given to it after that counts once it is free.</summary>
    public bool Kinematic
    {
        get;
        set
        {
            if (value && !field) velocity = angularVelocity = Vector3.Zero;
            field = value;
        }
    }

    public Vector3 Velocity
    {
        get => velocity;
        set
        {
            velocity = value;
            Rouse();
        }
    }

    /// <summary>Along the axis, in radians a second.</summary>
    public Vector3 AngularVelocity
    {
        get => angularVelocity;
        set
        {
            angularVelocity = value;
            Rouse();
        }
    }

    /// <summary>It came to rest and costs nothing until something moves it.</summary>
    public bool IsAsleep { get; private set; }

    /// <summary>Pushes for the length of one physics step.</summary>
    public void AddForce(Vector3 force) => AddImpulse(force * Time.PhysicsStep);

    /// <summary>Changes the speed at once, the less the heavier the body is.</summary>
    public void AddImpulse(Vector3 impulse)
    {
        if (!Kinematic) Velocity += impulse / Mass;
    }

    /// <summary>Takes the body there in the course of the next physics step.</summary>
    public void MoveTo(Vector3 position, Quaternion rotation)
    {
        if (IsRunning) target = new(position, rotation);
        else Transform.SetPose(position, rotation);
    }

    /// <summary>What the body would run into on a straight way. It passes triggers, layers that ignore its own, and what it starts in.</summary>
    public bool Sweep(Vector3 direction, float length, out RayHit hit)
    {
        hit = default;
        foreach (var collider in colliders)
        {
            collider.Refresh();
            if (collider is not SolidCollider { Trigger: false, solid: var solid }) continue;
            if (Physics.Cast(new(solid, direction), new Span<RayHit>(ref hit), length, Physics.MetBy(collider.Object.Layer), this) > 0) length = hit.Distance;
        }
        return hit.Collider is not null;
    }

    private protected override void OnEntered()
    {
        before = now = shown = new(Transform.Position, Transform.Rotation);
        moved = false;
        Transform.moved += follow;
        PhysicsWorld.Enter(this);
        foreach (var collider in Object.AllBelow<Collider>())
            if (collider.IsRunning) collider.FindBody();
    }

    private protected override void OnLeft()
    {
        Transform.moved -= follow;
        PhysicsWorld.Leave(this);
        Release();
        target = null;
        touched.Clear();
        while (colliders.Count > 0) colliders[^1].FindBody();
    }

    internal void Rouse()
    {
        IsAsleep = false;
        free?.SetActivationState(true);
    }

    // Steps

    internal void BeginStep()
    {
        Follow();
        before = now;
        if (target is { } there)
        {
            target = null;
            now = there;
            Show(now);
            Rouse();
        }
        if (Kinematic) Release();
        else if (!IsAsleep) BeginFreeStep();
    }

    void BeginFreeStep()
    {
        step++;
        velocity *= Math.Max(0, 1 - Drag * Time.PhysicsStep);
        if (UseGravity) velocity += Physics.Gravity * Time.PhysicsStep;
        var spin = angularVelocity.Length();
        if (spin > AngularSpeedLimit) angularVelocity *= AngularSpeedLimit / spin;

        var filled = Filled();
        middle = filled.Centre;
        free ??= Solver.Add();
        Solver.Set(free, now.Position + Vector3.Transform(middle, now.Rotation), now.Rotation, velocity, angularVelocity, Mass, filled.HalfSize);
    }

    /// <summary>The box around its colliders in its own space, but not so thin that it would spin like a top.</summary>
    Box Filled()
    {
        var all = default(Box?);
        var toOwn = Quaternion.Conjugate(now.Rotation);
        foreach (var collider in colliders)
        {
            collider.Refresh();
            if (collider is not SolidCollider { Trigger: false, solid: var solid }) continue;
            var own = new Solid(Vector3.Transform(solid.Centre - now.Position, toOwn), toOwn * solid.Rotation, solid.Half, solid.Radius).Bounds;
            all = all?.Including(own) ?? own;
        }
        if (all is not { } box) return new(Vector3.Zero, Vector3.One / 2);
        var longest = Math.Max(box.HalfSize.X, Math.Max(box.HalfSize.Y, box.HalfSize.Z));
        return box with { HalfSize = Vector3.Max(box.HalfSize, new(longest / 4)) };
    }

    internal void EndStep()
    {
        if (free is null || (IsAsleep && !free.IsActive)) return;
        IsAsleep = !free.IsActive;
        (var centre, var rotation, velocity, angularVelocity) = Solver.Get(free);
        if (IsAsleep) velocity = angularVelocity = Vector3.Zero;
        now = new(centre - Vector3.Transform(middle, rotation), rotation);
        Show(now);
    }

    void Release()
    {
        if (free is not null) Solver.Remove(free);
        free = null;
        IsAsleep = false;
    }

    /// <summary>Something stirs in a box: what the body lay on may be gone, or it may have to make way.</summary>
    internal void Disturb(Collider stirring, Box around)
    {
        around = around.Grown(0.01f);   // those that only just touch, too
        foreach (var collider in colliders)
        {
            if (!Physics.Meet(collider, stirring) || !collider.Bounds.Intersects(around)) continue;
            free!.ClearContactCache();
            Rouse();
        }
    }

    /// <returns>Whether it begins to touch another collider; null if that is known from this step already.</returns>
    internal bool? Touches(Collider other)
    {
        const int parted = 5;   // steps without a touch; less is only a rattle
        var unused = -1;
        for (var i = 0; i < touched.Count; i++)
        {
            var (known, last) = touched[i];
            if (known == other)
            {
                touched[i] = (other, step);
                return last == step ? null : last < step - parted;
            }
            if (last < step - parted) unused = i;
        }
        if (unused >= 0) touched[unused] = (other, step);
        else touched.Add((other, step));
        return true;
    }

    // Poses

    /// <summary>Takes over what the game did to the transform since the body placed it.</summary>
    void Follow()
    {
        if (!moved) return;
        var there = new Pose(Transform.Position, Transform.Rotation);
        moved = false;
        if (there.Near(shown)) return;   // only the scale, or another parent
        before = now = shown = there;
        Rouse();
    }

    void Show(Pose pose)
    {
        if (pose == shown) return;
        Transform.SetPose(pose.Position, pose.Rotation);
        _ = Transform.WorldMatrix;   // a transform that nobody has read doesn't tell of its next move
        shown = pose;
        moved = false;
    }

    /// <summary>For the physics steps of a frame: the transform is where the body is.</summary>
    internal void ShowStepped()
    {
        Follow();
        Show(now);
    }

    /// <summary>For the rest of the frame.</summary>
    /// <param name="fraction">How much of the time to the next step has passed.</param>
    internal void ShowDrawn(float fraction)
    {
        Follow();
        if (Interpolate) Show(Pose.Between(before, now, fraction));
    }
}
