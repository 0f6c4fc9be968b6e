namespace Varnhold.Skerrywar;

/// <summary>
/// Rolls the cursor of a gamepad over the island like a small ball: along walls, never over a cliff, and up on what it is pushed against
/// for a moment.
/// </summary>
/// <remarks>The cursor floats half a unit above the ground. Slow motion does not slow it down.</remarks>
public sealed class WorldSpaceCursorMover : Component
{
    const float speedFactor = 8;
    const int mostSweeps = 4;

    /// <summary>Height of the ball's middle above the ground.</summary>
    const float hoverHeight = 0.5f;

    const float groundDepth = 101;

    /// <summary>A ball that runs into a wall within 30 degrees of straight on doesn't slide along it.</summary>
    const float headOnLimit = 0.8660254f;

    /// <summary>Seconds of pushing before the ball climbs, and the greatest height it gets to.</summary>
    const float stepUpDelay = 0.075f, highest = 8;

    /// <summary>Farthest hop of the ball over water, in cells; the strip of water is one cell narrower.</summary>
    const int farthestHop = 4;

    /// <summary>
    /// How far up the ball looks for a ceiling above it. From half of that height above the ceiling it comes down onto the roof.
    /// </summary>
    const float ceilingProbe = 8;

    /// <summary>
    /// Seconds after a climb in which the stick does nothing, so that the player can let it go: after one onto a roof, one upwards, and any
    /// other.
    /// </summary>
    const float pauseOnRoof = 0.2f, pauseHigher = 0.11f, pauseElse = 0.0667f;

    const float edgeProbeRadius = 0.2f, skin = 0.001f;

    /// <summary>
    /// Seconds that the ball rolls in one step and in one frame. In longer steps it could miss an edge, and after a halt of the game it
    /// would race away.
    /// </summary>
    const float longestRoll = 0.02f, longestFrame = 0.1f;

    /// <summary>A ball that moves by less than this share of its push is stuck.</summary>
    const float barely = 0.1f;

    /// <summary>How far the ball may leave the island.</summary>
    const float margin = 0.75f;

    /// <summary>Factor on how fast a gamepad moves the cursor over the island.</summary>
    public static float cursorSpeedScale { get; set; } = 1;

    readonly WeakRef<Island> island = new();
    RigidBody body = null!;
    SphereCollider sphere = null!;
    int collisionMask;
    Vector3 groundNormal;

    /// <summary>Whether the ball was pushed straight against something in this frame, and for how many seconds it has been stuck.</summary>
    bool isHeadOn;
    float blockedTime;

    double inputBlockedUntil = double.MinValue;

    /// <summary>Heard after each movement by the stick.</summary>
    public event Action? moved;

    /// <summary>Push of the stick in the world, set anew in each frame. Length 1 is a fully pushed stick.</summary>
    [NotCloned] public Vector3 velocity;

    public float Radius => sphere.Radius;

    /// <summary>The point on the ground below the ball.</summary>
    public Vector3 GroundPoint => Transform.Position - Vector3.UnitY * hoverHeight;

    public Vector3 BottomPoint => Transform.Position - Vector3.UnitY * Radius;

    public void Init(Island island)
    {
        this.island.Target = island;
        body = Get<RigidBody>()!;
        sphere = Get<SphereCollider>()!;
        collisionMask = Physics.CollisionMask(Object.Layer);
    }

    /// <summary>Lets the stick do nothing for some seconds, or until it is let go.</summary>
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
            blockedTime = 0;
            return;
        }
        isHeadOn = false;
        var start = Transform.Position;
        var motion = velocity * (speedFactor * cursorSpeedScale);
        var time = Math.Min(Time.RealDelta, longestFrame);
        for (var left = time; left > 0; left -= longestRoll) Move(motion, Math.Min(left, longestRoll));
        var way = Vector3.Dot(Transform.Position - start, velocity.Normalised());
        HandleStepUp(isStuck: isHeadOn || way < barely * motion.Length() * time);
        ClampToIsland();
        if (!GroundProbe()) Transform.Position = start;    // the ball must not roll out over the sea
        moved?.Invoke();
    }

    void Move(Vector3 motion, float time)
    {
        for (var i = 0; i < mostSweeps && time > 0 && GroundProbe(); i++)
        {
            var step = motion * time;
            step -= groundNormal * Vector3.Dot(step, groundNormal);
            if (!SweepAll(step, out var normal, out var distance))
            {
                Transform.Position += step;
                return;
            }
            var length = step.Length();
            time *= 1 - distance / length;
            if (Vector3.Dot(velocity.Normalised(), -normal) > headOnLimit)
            {
                isHeadOn = true;
                blockedTime += time;
                return;
            }
            motion -= normal * Vector3.Dot(motion, normal);
            if (distance > 0) Transform.Position += step / length * (distance - skin);
        }
    }

    /// <summary>Finds what the ball runs into, or the edge that it must not roll over.</summary>
    bool SweepAll(Vector3 step, out Vector3 normal, out float distance)
    {
        (normal, distance) = (default, float.MaxValue);
        if (Sweep(step, out var hit)) (normal, distance) = (hit.Normal, WithoutSkin(step, hit.Normal, hit.Distance));
        var centre = Transform.Position + step;
        if (step.X != 0) ProbeEdge(step, centre + new Vector3(Math.Sign(step.X) * Radius, 0, 0), ref normal, ref distance);
        if (step.Z != 0) ProbeEdge(step, centre + new Vector3(0, 0, Math.Sign(step.Z) * Radius), ref normal, ref distance);
        return distance < float.MaxValue;
    }

    static float WithoutSkin(Vector3 step, Vector3 normal, float distance) =>
        distance - Math.Clamp(skin / Math.Abs(Vector3.Dot(step, normal)), 0, 1) * distance;

    bool Sweep(Vector3 way, out RayHit hit) => body.Sweep(way.Normalised(), way.Length(), out hit);

    void ProbeEdge(Vector3 step, Vector3 origin, ref Vector3 normal, ref float distance)
    {
        if (Physics.Raycast(origin, -Vector3.UnitY, out _, Radius + hoverHeight, collisionMask)) return;
        if (!Physics.SphereCast(origin, edgeProbeRadius, -Vector3.UnitY, out var hit, layers: collisionMask)) return;
        var back = (hit.Point - origin).Flatten();
        var inward = back.Normalised();
        var towards = Vector3.Dot(-step.Flatten().Normalised(), inward);
        if (towards <= 0) return;
        var free = Math.Max(step.Length() - back.Length() / towards, 0);
        free = WithoutSkin(step, inward, free);
        if (free <= distance) (normal, distance) = (inward, free);
    }

    /// <summary>Moves the ball down or up to where it floats above the ground.</summary>
    /// <returns>False if there is no ground below.</returns>
    bool GroundProbe()
    {
        groundNormal = default;
        if (!Sweep(-Vector3.UnitY * groundDepth, out var hit)) return false;
        groundNormal = hit.Normal;
        var aside = (hit.Point - Transform.Position).GroundLength();
        // A touch at the ball's side may lie a hair beyond the ball's radius.
        var depth = MathF.Sqrt(Math.Max(0, Radius * Radius - aside * aside));
        Transform.Position -= Vector3.UnitY * (hit.Distance - (Radius - depth) - (hoverHeight - Radius));
        return true;
    }

    void HandleStepUp(bool isStuck)
    {
        if (!isStuck) blockedTime = 0;
        else if (blockedTime > stepUpDelay) StepUp();
        else blockedTime += Time.RealDelta;
    }

    /// <summary>Moves the ball onto the next cell, whether it lies higher, lower or beyond a strip of water.</summary>
    void StepUp()
    {
        var start = Transform.Position;
        blockedTime = 0;
        if (Sweep(Vector3.UnitY * ceilingProbe, out var ceiling))
        {
            Transform.Position = start with { Y = ceiling.Point.Y + ceilingProbe / 2 };
            if (Sweep(-Vector3.UnitY * (ceilingProbe / 2), out var roof) && Land(start with { Y = roof.Point.Y + hoverHeight - Radius }))
                BlockInput(pauseOnRoof);
            else
            {
                Log.Error("Handle Ceiling failed!");
                Transform.Position = start;
            }
            return;
        }
        while (Transform.Position.Y < highest && Sweep(velocity.Normalised(), out _)) Transform.Position += Vector3.UnitY;
        var free = Transform.Position;
        var way = (velocity / Math.Max(Math.Abs(velocity.X), Math.Abs(velocity.Z))).Round();
        foreach (var step in (ReadOnlySpan<Vector3>)[way, way with { X = 0 }, way with { Z = 0 }])
        {
            if (step.Equals(Vector3.Zero)) continue;
            for (var cells = 1; cells <= farthestHop; cells++, free.Y = highest)
            {
                if (!Land(free + step * (cells - Radius))) continue;
                BlockInput(Transform.Position.Y > start.Y ? pauseHigher : pauseElse);
                return;
            }
        }
        Transform.Position = start;
    }

    bool Land(Vector3 place)
    {
        Transform.Position = RoundToCell(place);
        return GroundProbe();
    }

    /// <summary>Moves a position to the middle of its cell of the island.</summary>
    Vector3 RoundToCell(Vector3 position)
    {
        var size = island.Target!.size;
        var offset = new Vector3(size.X / 2 % 1, 0.5f, size.Z / 2 % 1);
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
