using Jitter2;
using Jitter2.Collision;
using Jitter2.LinearMath;
using Free = Jitter2.Dynamics.RigidBody;

namespace Engine;

/// <summary>Works out how freely moving bodies push each other and what they lie on. It is told who touches whom.</summary>
static class Solver
{
    /// <summary>
    /// Its tolerances suit things as large as people, ours are the size of a hand, so it gets them enlarged. By a power
    /// of two, which costs no precision.
    /// </summary>
    const float Scale = 4;

    const float Friction = 0.6f;

    static World? world;

    // Bodies

    public static bool Exists => world is not null;

    public static Free Add()
    {
        world ??= new World { SubstepCount = 4 };
        world.NullBody.Friction = Friction;
        var body = world.CreateRigidBody();
        body.AffectedByGravity = false;
        body.Damping = (linear: 0, angular: 0.001f);
        body.Friction = Friction;
        body.DeactivationTime = TimeSpan.FromSeconds(0.5);
        body.DeactivationThreshold = (angular: 0.2f, linear: 0.05f * Scale);
        return body;
    }

    public static void Remove(Free body) => world!.Remove(body);

    /// <param name="half">Half the size of the box that the body fills, as far as its spin is concerned.</param>
    public static void Set(Free body, Vector3 middle, Quaternion rotation, Vector3 velocity, Vector3 angularVelocity, float mass, Vector3 half)
    {
        half *= Scale;
        var squares = half * half * (mass / 3);
        body.SetMassInertia(new JSymmetricMatrix { M11 = squares.Y + squares.Z, M22 = squares.Z + squares.X, M33 = squares.X + squares.Y }, mass);
        ref var data = ref body.Data;
        data.Position = middle * Scale;
        data.Orientation = rotation;
        data.Velocity = velocity * Scale;
        data.AngularVelocity = angularVelocity;
    }

    public static (Vector3 Middle, Quaternion Rotation, Vector3 Velocity, Vector3 AngularVelocity) Get(Free body)
    {
        ref var data = ref body.Data;
        return ((Vector3)data.Position / Scale, data.Orientation, (Vector3)data.Velocity / Scale, data.AngularVelocity);
    }

    public static void Run() => world?.Step(Time.PhysicsStep, multiThread: false);

    public static void Reset()
    {
        world?.Dispose();
        world = null;
    }

    // Touches

    /// <summary>Lets a body push something if they overlap or will do so in this step.</summary>
    /// <param name="other">The other's body; null for what stands firm.</param>
    /// <param name="ids">The same for the same pair in every step.</param>
    public static bool Push<T>(Free body, in Solid solid, Free? other, in T target, (ulong, ulong) ids, out Touch touch) where T : struct, ISolid
    {
        other ??= world!.NullBody;
        touch = default;
        var a = new Large<Solid>(solid);
        var b = new Large<T>(target);
        JVector placeA = solid.Centre * Scale, placeB = target.Centre * Scale;
        var overlap = NarrowPhase.MprEpa(a, b, solid.Rotation, target.Rotation, placeA, placeB, out var pointA, out var pointB, out var normal, out _);
        if (!overlap)
        {
            var way = (Vector3)(body.Velocity - other.Velocity) * (Time.PhysicsStep / Scale);
            if (!new Sweep(solid, way).Meets(target, way.Length(), out var hit)) return false;
            pointB = hit.Point * Scale;
            pointA = pointB - way * (hit.Distance / way.Length() * Scale);
            normal = -hit.Normal;
        }
        if (!Holds(target, ref normal)) return false;
        if (overlap && !solid.IsBall)
        {
            var manifold = new CollisionManifold();
            manifold.BuildManifold(a, b, solid.Rotation, target.Rotation, placeA, placeB, pointA, pointB, normal);
            world!.RegisterContact(ids.Item1, ids.Item2, body, other, normal, ref manifold);
        }
        else world!.RegisterContact(ids.Item1, ids.Item2, body, other, pointA, pointB, normal);
        if (!solid.IsBall) PushCorners(body, solid, other, target, ids);
        touch = new((Vector3)pointB / Scale, -(Vector3)normal, Vector3.Dot(pointA - pointB, normal));
        return true;
    }

    /// <summary>
    /// While the part that touches holds the body back, its other corners whip round, faster than it came. They are told
    /// how far they may go.
    /// </summary>
    static void PushCorners<T>(Free body, in Solid solid, Free other, in T target, (ulong, ulong) ids) where T : struct, ISolid
    {
        for (var i = 0; i < 8; i++)
        {
            var corner = solid.Corner(i);
            var nearest = target.Nearest(corner);
            var between = Vector3.Distance(corner, nearest);
            var gap = (between - solid.Radius - target.Radius) * Scale;
            if (gap <= 0) continue;
            JVector normal = (nearest - corner) / between;
            JVector pointA = corner * Scale + normal * (solid.Radius * Scale);
            var fastest = 2 * (VelocityAt(body, pointA) - VelocityAt(other, pointA)).Length();
            if (gap < 0.02f + fastest * Time.PhysicsStep && Holds(target, ref normal))
                world!.RegisterContact(ids.Item1 | (ulong)(i + 1) << 60, ids.Item2, body, other, pointA, pointA + gap * normal, normal);
        }
    }

    static JVector VelocityAt(Free body, JVector point) => body.Velocity + body.AngularVelocity % (point - body.Position);

    /// <summary>A surface only holds from its front. Its inner edges would make bodies stumble, so nearly flat counts as flat.</summary>
    static bool Holds<T>(in T target, ref JVector normal)
    {
        if (target is not Triangle surface) return true;
        var front = surface.Front / surface.Front.Length();
        var facing = -Vector3.Dot(normal, front);
        if (facing > 0.7f) normal = -front;
        return facing > 0;
    }

    readonly struct Large<T>(T solid) : ISupportMappable where T : struct, ISolid
    {
        public void SupportMap(in JVector direction, out JVector result)
        {
            solid.SupportMap(direction, out result);
            result *= Scale;
        }

        public void GetCenter(out JVector point) => point = default;
    }
}

/// <param name="Normal">Out of what is touched.</param>
readonly record struct Touch(Vector3 Point, Vector3 Normal, float Depth);
