namespace Engine;

/// <summary>Lets an object fall, fly and bump, together with the colliders on it and below.</summary>
/// <remarks>
/// With <see cref="Interpolate"/> the transform shows two things in turn: in physics steps where the body is, in all other
/// phases of a frame where it is drawn, which is between its last two steps. Setting the transform puts the body there
/// at once in either case, and turning it leaves it on its way; <see cref="MoveTo"/> takes it there in the course of the next step.
/// </remarks>
public sealed class RigidBody : Component
{
    internal readonly List<SolidCollider> solids = new(1);
    readonly Action follow;
    readonly FreeBody freeBody;   // made with the body, so that the first fall in a battle allocates nothing
    Vector3 velocity, angularVelocity;
    Pose before, now, shown;
    Pose? target;
    bool moved;

    /// <summary>The body in the solver; null while the body is kinematic or off.</summary>
    internal FreeBody? Free { get; private set; }

    public RigidBody()
    {
        follow = () => moved = true;
        freeBody = new(this);
    }

    public float Mass
    {
        get;
        set => field = value > 0 ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "A body needs a mass");
    } = 1;

    /// <summary>The part of its speed that it loses in a second.</summary>
    public float Drag { get; set; }

    public bool UseGravity { get; set; } = true;

    /// <summary>The fastest turn of the body, in radians a second, whatever turns it.</summary>
    public float AngularSpeedLimit { get; set; } = 7;

    /// <summary>Whether the body is drawn between its last two steps, so that it also moves smoothly while time runs slowly.</summary>
    public bool Interpolate { get; set; }

    /// <summary>
    /// Whether only the game moves the body. One that is made kinematic stops; a velocity given to it after that counts once it is free.
    /// </summary>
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

    /// <summary>How fast the body turns: along the axis, in radians a second.</summary>
    public Vector3 AngularVelocity
    {
        get => angularVelocity;
        set
        {
            angularVelocity = value;
            Rouse();
        }
    }

    /// <summary>Whether the body has come to rest, so that it costs nothing until something moves it.</summary>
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

    /// <summary>
    /// Finds what the body would run into on a straight way. It passes triggers, layers that ignore its own, and what it starts in.
    /// </summary>
    public bool Sweep(Vector3 direction, float length, out RayHit hit)
    {
        hit = default;
        foreach (var collider in solids)
        {
            if (collider.Trigger) continue;
            var layers = Physics.CollisionMask(collider.Object.Layer);
            if (Physics.Cast(new(collider.Solid, direction), new Span<RayHit>(ref hit), length, layers, this) > 0) length = hit.Distance;
        }
        return hit.Collider is not null;
    }

    private protected override void OnEntered()
    {
        before = now = shown = new(Transform.Position, Transform.Rotation);
        moved = false;
        Transform.moved += follow;
        PhysicsWorld.bodies.Add(this);
        var below = Lists<Collider>.Take();
        Object.AllBelow(below);
        foreach (var collider in below)
            if (collider.IsRunning) collider.FindBody();
        Lists<Collider>.Return(below);
    }

    private protected override void OnLeft()
    {
        Transform.moved -= follow;
        PhysicsWorld.bodies.Remove(this);
        Bind();
        target = null;
        while (solids.Count > 0) solids[^1].FindBody();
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
        if (Kinematic) Bind();
        else if (!IsAsleep) BeginFreeStep();
    }

    void BeginFreeStep()
    {
        velocity *= Math.Max(0, 1 - Drag * Time.PhysicsStep);
        if (UseGravity) velocity += Physics.Gravity * Time.PhysicsStep;
        var spin = angularVelocity.Length();
        if (spin > AngularSpeedLimit) angularVelocity *= AngularSpeedLimit / spin;
        if (!float.IsFinite(now.Position.Length() + velocity.Length() + spin))
        {
            Log.Error($"{this} is sent nowhere by a wrong calculation, and is held");
            Kinematic = true;
            Bind();
            return;
        }
        if (Free is null)
        {
            Free = freeBody.Begin();
            PhysicsWorld.free.Add(this);
        }
        Free.Write(now, velocity, angularVelocity);
    }

    internal void EndFreeStep()
    {
        var sleeps = !Free!.Twin.IsActive;
        if (sleeps && IsAsleep) return;
        IsAsleep = sleeps;
        Free.Read(out now, out velocity, out angularVelocity);
        if (sleeps) velocity = angularVelocity = Vector3.Zero;
        Show(now);
    }

    /// <summary>Takes the body out of the solver, once it is kinematic or off.</summary>
    void Bind()
    {
        if (Free is null) return;
        Solver.Remove(Free.Twin);
        PhysicsWorld.free.Remove(this);
        Free = null;
        IsAsleep = false;
    }

    void Rouse()
    {
        IsAsleep = false;
        Free?.Twin.SetActivationState(true);
    }

    /// <summary>A collider comes, moves or goes near a free body: it may have to fall, or to make way.</summary>
    internal void Disturb(Collider stirring, Box around)
    {
        foreach (var own in solids)
        {
            if (!Physics.Meet(own, stirring) || !own.Bounds.Intersects(around)) continue;
            Free!.Twin.ClearContactCache();
            Rouse();
        }
    }

    // Poses

    /// <summary>Takes over what the game did to the transform since the body placed it.</summary>
    void Follow()
    {
        if (!moved) return;
        var there = new Pose(Transform.Position, Transform.Rotation);
        moved = false;
        if (there.Near(shown)) return;   // only the scale or the parent has changed
        if (there.Position.Near(shown.Position))    // who only turns a body leaves it on its way
            (before, now) = (before with { Rotation = there.Rotation }, now with { Rotation = there.Rotation });
        else before = now = there;
        shown = there;
        Rouse();
    }

    void Show(Pose pose)
    {
        if (pose == shown) return;
        Transform.SetPose(pose.Position, pose.Rotation);
        _ = Transform.WorldMatrix;   // reads the matrix, as a transform that nobody has read doesn't tell of its next move
        shown = pose;
        moved = false;
    }

    /// <summary>Puts the transform where the body is, for the physics steps of a frame.</summary>
    internal void ShowStepped()
    {
        Follow();
        Show(now);
    }

    /// <summary>Puts the transform where the body is drawn, for the rest of the frame.</summary>
    /// <param name="fraction">How much of the time to the next step has passed.</param>
    internal void ShowDrawn(float fraction)
    {
        Follow();
        if (Interpolate) Show(Pose.Between(before, now, fraction));
    }
}
