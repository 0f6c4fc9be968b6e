using Jitter2;
using Jitter2.Collision;
using Jitter2.LinearMath;
using Twin = Jitter2.Dynamics.RigidBody;

namespace Engine;

/// <summary>
/// Works out how freely moving bodies push each other and what they lie on. <see cref="Contacts"/> tells it which colliders touch.
/// </summary>
static class Solver
{
    /// <summary>
    /// The solver's tolerances suit things as large as people. Ours are rather the size of a hand, so the solver gets everything enlarged.
    /// </summary>
    public const float Scale = 4;

    const float Friction = 0.6f;

    /// <summary>Bodies that nobody needs at the moment, kept because missiles come and go all the time.</summary>
    static readonly Stack<Twin> resting = new();

    static World? world;

    /// <summary>The next world, made ahead because that takes milliseconds.</summary>
    static World? ready;

    public static bool Exists => world is not null;

    /// <summary>
    /// Adds a body that touches nobody. Gravity and drag are the game's own, so that a flight is exactly what the game calculates.
    /// </summary>
    public static Twin Add()
    {
        if (resting.TryPop(out var known))
        {
            known.SetActivationState(true);
            return known;
        }
        return MakeBody(world ??= Interlocked.Exchange(ref ready, null) ?? MakeWorld());
    }

    static World MakeWorld()
    {
        // Each step is taken in four parts, because things that hit the ground with a corner turn fast.
        var made = new World { SubstepCount = 4 };
        made.NullBody.Friction = Friction;
        return made;
    }

    static Twin MakeBody(World home)
    {
        var body = home.CreateRigidBody();
        body.Friction = Friction;
        body.AffectedByGravity = false;
        body.Damping = (linear: 0, angular: 0.001f);
        body.DeactivationTime = TimeSpan.FromSeconds(0.5);
        body.DeactivationThreshold = (angular: 0.2f, linear: 0.05f * Scale);
        return body;
    }

    public static void Remove(Twin body)
    {
        while (body.Contacts.Count > 0)
            foreach (var contact in body.Contacts)
            {
                world!.Remove(contact);
                break;   // each removal moves the next contact to the front
            }
        body.Velocity = body.AngularVelocity = JVector.Zero;
        body.SetActivationState(false);
        resting.Push(body);
    }

    public static void Run()
    {
        // one body is the world's own, which stands for all that is firm
        if (world?.RigidBodies.Count - resting.Count > 1) world!.Step(Time.PhysicsStep, multiThread: false);
    }

    public static void Reset()
    {
        resting.Clear();
        world?.Dispose();
        world = null;
    }

    /// <summary>
    /// Lets a ball and a box fall to the ground in a new world, which is then ready for the game. The first fall takes longest, because the
    /// program is compiled on the way. May be called from any thread.
    /// </summary>
    public static void Rehearse()
    {
        var stage = MakeWorld();
        var ground = new Triangle(new(-9, 0, -9), new(0, 0, 9), new(9, 0, -9));
        var block = new Solid(new(0, -1, 0), Quaternion.Identity, Vector3.One, 0);
        foreach (var (half, radius) in (ReadOnlySpan<(Vector3, float)>)[(Vector3.Zero, 0.1f), (new(0.1f), 0)])
        {
            var body = MakeBody(stage);
            body.Position = new(0, 0.12f * Scale, 0);
            body.AffectedByGravity = true;
            for (var step = 0; step < 30; step++)
            {
                var solid = new Solid((Vector3)body.Position / Scale, body.Orientation, half, radius);
                Push(body, solid, null, ground, (body.RigidBodyId, 1), out _);
                Push(body, solid, null, block, (body.RigidBodyId, 2), out _);
                stage.Step(Time.PhysicsStep, multiThread: false);
            }
            stage.Remove(body);
        }
        Interlocked.Exchange(ref ready, stage)?.Dispose();
    }

    /// <summary>Lets a body push something if they overlap or will do so in this step.</summary>
    /// <param name="other">The body of the target; null for what stands firm.</param>
    /// <param name="ids">Two numbers that are the same for the same pair in every step.</param>
    public static bool Push<T>(Twin body, in Solid solid, Twin? other, in T target,
        (ulong Solid, ulong Target) ids, out Bump bump) where T : struct, ISolid
    {
        other ??= body.World.NullBody;
        bump = default;
        var a = new Enlarged<Solid>(solid);
        var b = new Enlarged<T>(target);
        JVector placeA = solid.Centre * Scale, placeB = target.Centre * Scale;
        var overlap = NarrowPhase.MprEpa(a, b, solid.Rotation, target.Rotation,
            placeA, placeB, out var pointA, out var pointB, out var normal, out _);
        if (!overlap)
        {
            Vector3 way = (body.Velocity - other.Velocity) * (Time.PhysicsStep / Scale);
            if (!new Sweep(solid, way).Meets(target, way.Length(), out var hit)) return false;
            pointB = hit.Point * Scale;
            pointA = pointB - way.Normalised() * hit.Distance * Scale;
            normal = -hit.Normal;
        }
        if (!Holds(target, ref normal)) return false;

        if (overlap && !solid.IsBall)
        {
            var manifold = new CollisionManifold();
            manifold.BuildManifold(a, b, solid.Rotation, target.Rotation, placeA, placeB, pointA, pointB, normal);
            body.World.RegisterContact(ids.Solid, ids.Target, body, other, normal, ref manifold);
        }
        else body.World.RegisterContact(ids.Solid, ids.Target, body, other, pointA, pointB, normal);
        if (!solid.IsBall) HoldCorners(body, solid, other, target, ids);
        bump = new((Vector3)pointB / Scale, -(Vector3)normal, JVector.Dot(pointA - pointB, normal));
        return true;
    }

    /// <summary>
    /// When one corner of a body is held back, the others whip round faster than the body came. So each corner is told how far it may go.
    /// </summary>
    static void HoldCorners<T>(Twin body, in Solid solid, Twin other, in T target, (ulong Solid, ulong Target) ids) where T : struct, ISolid
    {
        const float rest = 0.02f;
        for (var i = 0; i < 8; i++)
        {
            var corner = solid.Corner(i);
            var nearest = target.Nearest(corner);
            var between = Vector3.Distance(corner, nearest);
            var gap = (between - solid.Radius - target.Radius) * Scale;
            if (gap <= 0) continue;
            JVector normal = (nearest - corner) / between;
            var point = corner * Scale + normal * (solid.Radius * Scale);
            var fastest = 2 * (VelocityAt(point, body) - VelocityAt(point, other)).Length();
            if (gap < rest + fastest * Time.PhysicsStep && Holds(target, ref normal))
                body.World.RegisterContact(ids.Solid | (ulong)(i + 1) << 60, ids.Target, body, other, point, point + gap * normal, normal);
        }
    }

    static JVector VelocityAt(JVector point, Twin body) => body.Velocity + body.AngularVelocity % (point - body.Position);

    /// <summary>
    /// A surface holds bodies only from its front. They would stumble over the edges between its triangles, so nearly flat counts as flat.
    /// </summary>
    static bool Holds<T>(in T target, ref JVector normal)
    {
        if (target is not Triangle surface) return true;
        var front = surface.Front / surface.Front.Length();
        var facing = -Vector3.Dot(normal, front);
        if (facing > 0.7f) normal = -front;
        return facing > 0;
    }

    readonly struct Enlarged<T>(T solid) : ISupportMappable where T : struct, ISolid
    {
        public void SupportMap(in JVector direction, out JVector result)
        {
            solid.SupportMap(direction, out result);
            result *= Scale;
        }

        public void GetCenter(out JVector point) => point = default;
    }
}

/// <param name="Normal">The direction out of what is touched.</param>
readonly record struct Bump(Vector3 Point, Vector3 Normal, float Depth);
