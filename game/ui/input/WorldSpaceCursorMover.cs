namespace Varnhold.Skerrywar;

/// <summary>Rolls the cursor of a gamepad over the island like a small ball: along walls, never over a cliff, and up on what it is pushed against for a moment.</summary>
/// <remarks>It floats half a unit above the ground. Slow motion does not slow it down.</remarks>
public sealed class WorldSpaceCursorMover : Component
{
    /// <summary>Something in the way.</summary>
    readonly record struct MoverContact(Vector3 point, Vector3 normal, bool headOn);

    /// <summary>Whatever was in the way in one frame. The first two count.</summary>
    struct MoverContacts
    {
        public MoverContact first, second;
        public int count;

        /// <summary>Seconds of pushing against it.</summary>
        public float blockedTime;

        public void Add(MoverContact contact)
        {
            if (count == 0) first = contact;
            if (count == 1) second = contact;
            count++;
        }
    }

    const float speedFactor = 8;
    const int mostSweeps = 4;

    /// <summary>Of the middle of the ball, above the ground.</summary>
    const float hoverHeight = 0.5f;

    const float groundDepth = 101;

    /// <summary>Who runs into a wall within 30 degrees of straight on doesn't slide along it.</summary>
    const float headOnLimit = 0.8660254f;

    /// <summary>Seconds of pushing before it climbs, and the highest it gets.</summary>
    const float stepUpDelay = 0.075f, highest = 8;

    /// <summary>Under a roof it looks so far up, and lands again from half of that.</summary>
    const float ceilingProbe = 8;

    /// <summary>Seconds after a climb in which the stick does nothing, so that it can be let go: onto a roof, up, and otherwise.</summary>
    const float pauseOnRoof = 0.2f, pauseHigher = 0.11f, pauseElse = 0.0667f;

    const float edgeProbeRadius = 0.2f, skin = 0.001f;

    /// <summary>How far it gets beyond the island.</summary>
    const float margin = 0.75f;

    readonly WeakRef<Island> island = new();
    RigidBody body = null!;
    SphereCollider sphere = null!;
    int collisionMask;
    MoverContacts contacts;
    Vector3 groundNormal;
    double inputBlockedUntil = double.MinValue;

    /// <summary>After each movement by the stick.</summary>
    public event Action? moved;

    /// <summary>In the world; written anew in each frame. 1 is the stick fully pushed.</summary>
    [NotCloned] public Vector3 velocity;

    public float Radius => sphere.Radius;

    /// <summary>On the ground below.</summary>
    public Vector3 GroundPoint => Transform.Position - Vector3.UnitY * hoverHeight;

    public Vector3 BottomPoint => Transform.Position - Vector3.UnitY * Radius;

    public void Init(Island island)
    {
        this.island.Target = island;
        body = Get<RigidBody>()!;
        sphere = Get<SphereCollider>()!;
        collisionMask = Physics.CollisionMask(Object.Layer);
    }

    /// <summary>The stick does nothing for so many seconds, or until it is let go.</summary>
    public void BlockInput(float seconds) => inputBlockedUntil = Time.RealNow + seconds;

    public void TeleportAbove(Vector3 point)
    {
        Transform.Position = point + Vector3.UnitY * hoverHeight;
        GroundProbe();
    }

    protected override void OnUpdate()
    {
        if (velocity.Equals(Vector3.Zero)) inputBlockedUntil = Time.RealNow;
        else if (Time.RealNow < inputBlockedUntil) velocity = Vector3.Zero;
        if (velocity.Equals(Vector3.Zero))
        {
            contacts = default;
            return;
        }
        contacts = new() { blockedTime = contacts.blockedTime };
        Move(velocity * (speedFactor * GameController.cursorSpeedScale), Time.RealDelta);
        HandleStepUp();
        ClampToIsland();
        moved?.Invoke();
    }

    void Move(Vector3 motion, float time)
    {
        for (var i = 0; i < mostSweeps && time > 0 && GroundProbe(); i++)
        {
            var step = motion * time;
            step -= groundNormal * Vector3.Dot(step, groundNormal);
            if (!SweepAll(step, out var normal, out var point, out var distance))
            {
                Transform.Position += step;
                return;
            }
            var length = step.Length();
            time *= 1 - distance / length;
            if (Vector3.Dot(velocity.Normalised(), -normal) > headOnLimit)
            {
                contacts.Add(new(point, normal, headOn: true));
                contacts.blockedTime += time;
                return;
            }
            contacts.Add(new(point, normal, headOn: false));
            motion -= normal * Vector3.Dot(motion, normal);
            if (distance > 0) Transform.Position += step / length * (distance - skin);
        }
    }

    /// <summary>What the ball runs into, or the edge that it must not roll over.</summary>
    bool SweepAll(Vector3 step, out Vector3 normal, out Vector3 point, out float distance)
    {
        (normal, point, distance) = (default, default, float.MaxValue);
        if (Sweep(step, out var hit)) (normal, point, distance) = (hit.Normal, hit.Point, WithoutSkin(step, hit.Normal, hit.Distance));
        var centre = Transform.Position + step;
        if (step.X != 0) ProbeEdge(step, centre + new Vector3(Math.Sign(step.X) * Radius, 0, 0), ref normal, ref point, ref distance);
        if (step.Z != 0) ProbeEdge(step, centre + new Vector3(0, 0, Math.Sign(step.Z) * Radius), ref normal, ref point, ref distance);
        return distance < float.MaxValue;
    }

    static float WithoutSkin(Vector3 step, Vector3 normal, float distance) =>
        distance - Math.Clamp(skin / Math.Abs(Vector3.Dot(step, normal)), 0, 1) * distance;

    bool Sweep(Vector3 way, out RayHit hit) => body.Sweep(way.Normalised(), way.Length(), out hit);

    void ProbeEdge(Vector3 step, Vector3 origin, ref Vector3 normal, ref Vector3 point, ref float distance)
    {
        if (Physics.Raycast(origin, -Vector3.UnitY, out _, Radius + hoverHeight, collisionMask)) return;
        if (!Physics.SphereCast(origin, edgeProbeRadius, -Vector3.UnitY, out var hit, layers: collisionMask)) return;
        var back = (hit.Point - origin).Flatten();
        var inward = back.Normalised();
        var towards = Vector3.Dot(-step.Flatten().Normalised(), inward);
        if (towards <= 0) return;
        var free = Math.Max(step.Length() - back.Length() / towards, 0);
        free = WithoutSkin(step, inward, free);
        if (free <= distance) (normal, point, distance) = (inward, hit.Point, free);
    }

    /// <summary>Comes down, or up, to where it floats above the ground.</summary>
    /// <returns>False if there is no ground below.</returns>
    bool GroundProbe()
    {
        groundNormal = default;
        if (!Sweep(-Vector3.UnitY * groundDepth, out var hit)) return false;
        groundNormal = hit.Normal;
        var aside = (hit.Point - Transform.Position).GroundLength();
        // A touch at the ball's side may lie a hair beyond its radius.
        var depth = MathF.Sqrt(Math.Max(0, Radius * Radius - aside * aside));
        Transform.Position -= Vector3.UnitY * (hit.Distance - (Radius - depth) - (hoverHeight - Radius));
        return true;
    }

    void HandleStepUp()
    {
        if (!IsStuck())
        {
            contacts = default;
            return;
        }
        if (contacts.blockedTime > stepUpDelay) StepUp();
        else contacts.blockedTime += Time.RealDelta;
    }

    /// <summary>Straight against a wall, or into a corner.</summary>
    bool IsStuck()
    {
        if (contacts.first.headOn || contacts.second.headOn) return true;
        if (contacts.count < 2) return false;
        var between = VectorUtility.SignedAngle(contacts.first.normal, contacts.second.normal, Vector3.UnitY);
        var push = VectorUtility.SignedAngle(contacts.first.normal, -velocity.Normalised(), Vector3.UnitY);
        var side = between < 0 ? -1 : 1;
        return side * push > 0 && side * push < side * between;
    }

    void StepUp()
    {
        var start = Transform.Position.Y;
        var ahead = -(contacts.first.normal + contacts.second.normal).Normalised();
        contacts = default;
        if (Sweep(Vector3.UnitY * ceilingProbe, out var ceiling))
        {
            Transform.Position = Transform.Position with { Y = ceiling.Point.Y + ceilingProbe / 2 };
            if (Sweep(-Vector3.UnitY * (ceilingProbe / 2), out var roof)) Land(roof.Point.Y + hoverHeight - Radius, pauseOnRoof);
            else Log.Error("Handle Ceiling failed!");
            return;
        }
        for (; Transform.Position.Y < highest; Transform.Position += Vector3.UnitY)
        {
            if (Sweep(ahead, out _)) continue;
            Transform.Position += ahead * (1 - Radius);
            Land(Transform.Position.Y, 0);
            BlockInput(Transform.Position.Y > start ? pauseHigher : pauseElse);
            return;
        }
    }

    void Land(float height, float pause)
    {
        Transform.Position = RoundToCell(Transform.Position with { Y = height });
        GroundProbe();
        BlockInput(pause);
    }

    /// <summary>To the middle of a cell of the island.</summary>
    Vector3 RoundToCell(Vector3 position)
    {
        var size = island.Target!.size;
        var offset = new Vector3(size.X % 1 / 2, 0.5f, size.Z % 1 / 2);
        return (position + offset).Round() - offset;
    }

    void ClampToIsland()
    {
        var half = island.Target!.size / 2 + new Vector3(margin);
        var at = Transform.Position;
        Transform.Position = new(Math.Clamp(at.X, -half.X, half.X), at.Y, Math.Clamp(at.Z, -half.Z, half.Z));
    }

    protected override void OnDestroy() => moved = null;
}
