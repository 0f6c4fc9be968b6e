namespace Engine;

/// <summary>Questions about the colliders of the world, and what holds for all of them.</summary>
/// <remarks>
/// Every collider is met where its object is at this moment, and a <see cref="MeshCollider"/> only from its front. A query passes over what
/// it starts in. Layers are masks, see <see cref="Layer.Mask"/>.
/// </remarks>
public static class Physics
{
    const float Unlimited = float.MaxValue;

    static readonly Vector3 earth = new(0, -9.81f, 0);

    /// <summary>For each layer, the mask of the layers that pass through it.</summary>
    static readonly int[] ignored = new int[32];

    /// <summary>The speed that a falling body gains in a second.</summary>
    public static Vector3 Gravity { get; set; } = earth;

    // Queries for the nearest hit. The length is that of the way, whatever the length of the direction.

    public static bool Raycast(Vector3 origin, Vector3 direction, out RayHit hit, float length = Unlimited, int layers = Layer.AllLayers) =>
        SphereCast(origin, 0, direction, out hit, length, layers);

    public static bool Raycast(Ray ray, out RayHit hit, float length = Unlimited, int layers = Layer.AllLayers) =>
        SphereCast(ray.Origin, 0, ray.Direction, out hit, length, layers);

    public static bool SphereCast(Vector3 origin, float radius, Vector3 direction,
        out RayHit hit, float length = Unlimited, int layers = Layer.AllLayers)
    {
        hit = default;
        return SphereCast(origin, radius, direction, new Span<RayHit>(ref hit), length, layers) > 0;
    }

    /// <summary>Moves a box, flat ones too, without turning it on its way.</summary>
    public static bool BoxCast(Vector3 centre, Vector3 halfSize, Quaternion rotation,
        Vector3 direction, out RayHit hit, float length = Unlimited, int layers = Layer.AllLayers)
    {
        hit = default;
        return BoxCast(centre, halfSize, rotation, direction, new Span<RayHit>(ref hit), length, layers) > 0;
    }

    // Queries for several hits, at most one a collider, from near to far. If there are more than fit, the nearest.

    public static int Raycast(Vector3 origin, Vector3 direction, Span<RayHit> hits,
        float length = Unlimited, int layers = Layer.AllLayers) =>
        SphereCast(origin, 0, direction, hits, length, layers);

    public static int SphereCast(Vector3 origin, float radius, Vector3 direction,
        Span<RayHit> hits, float length = Unlimited, int layers = Layer.AllLayers) =>
        Cast(new(Solid.Ball(origin, radius), direction), hits, length, layers, passer: null);

    public static int BoxCast(Vector3 centre, Vector3 halfSize, Quaternion rotation, Vector3 direction,
        Span<RayHit> hits, float length = Unlimited, int layers = Layer.AllLayers) =>
        Cast(new(new Solid(centre, rotation, halfSize, 0), direction), hits, length, layers, passer: null);

    /// <param name="passer">The body that goes this way: it doesn't meet itself, nor triggers.</param>
    internal static int Cast(Sweep sweep, Span<RayHit> hits, float length, int layers, RigidBody? passer)
    {
        var met = new Met(sweep, hits, layers, passer);
        Colliders.Now.Along(sweep.Moving.Centre, sweep.Way, sweep.Moving.Bounds.HalfSize, Math.Min(length, Unlimited), ref met);
        return met.count;
    }

    /// <summary>Keeps the nearest hits in order.</summary>
    ref struct Met(Sweep sweep, Span<RayHit> hits, int layers, RigidBody? passer) : IVisitor<Collider>
    {
        readonly Span<RayHit> hits = hits;
        public int count;

        public float Visit(Collider collider, float length)
        {
            if ((layers & 1 << collider.Object.Layer) == 0) return length;
            if (passer is not null && (collider.Trigger || collider.Body == passer)) return length;
            if (!collider.Meets(sweep, length, out var hit)) return length;
            hit.Collider = collider;
            if (count < hits.Length) count++;
            var place = count - 1;
            for (; place > 0 && hits[place - 1].Distance > hit.Distance; place--) hits[place] = hits[place - 1];
            hits[place] = hit;
            return count == hits.Length ? hits[^1].Distance : length;
        }
    }

    /// <summary>Whether a point lies in a box, sphere or capsule.</summary>
    public static bool IsInside(Vector3 point, int layers = Layer.AllLayers)
    {
        var around = new Around(point, layers);
        Colliders.Now.Within(new(point, Vector3.Zero), ref around);
        return around.found;
    }

    struct Around(Vector3 point, int layers) : IVisitor<Collider>
    {
        public bool found;

        public float Visit(Collider collider, float length)
        {
            found = found || ((layers & 1 << collider.Object.Layer) != 0 && collider.Contains(point));
            return length;
        }
    }

    /// <summary>Whether two boxes overlap or touch. Each matrix makes its box from a cube of edge 1 around the origin.</summary>
    public static bool BoxesOverlap(in Matrix4x4 a, in Matrix4x4 b)
    {
        ReadOnlySpan<Vector3> edges =
        [
            new(a.M11, a.M12, a.M13), new(a.M21, a.M22, a.M23), new(a.M31, a.M32, a.M33),
            new(b.M11, b.M12, b.M13), new(b.M21, b.M22, b.M23), new(b.M31, b.M32, b.M33),
        ];
        var apart = b.Translation - a.Translation;
        foreach (var edge in edges)
            if (Parts(edge, apart, edges)) return false;
        for (var i = 0; i < 3; i++)
            for (var j = 3; j < 6; j++)
                if (Parts(Vector3.Cross(edges[i], edges[j]), apart, edges)) return false;
        return true;

        static bool Parts(Vector3 axis, Vector3 apart, ReadOnlySpan<Vector3> edges)
        {
            if (axis.Near(Vector3.Zero)) return false;   // parallel edges, or a flat box
            var reach = 0f;
            foreach (var edge in edges) reach += Math.Abs(Vector3.Dot(axis, edge)) / 2;
            return Math.Abs(Vector3.Dot(axis, apart)) > reach;
        }
    }

    /// <summary>Makes the first fall of a body as quick as the others. May be called from any thread.</summary>
    public static void Rehearse() => Solver.Rehearse();

    // Layers

    /// <summary>Lets the bodies and colliders of two layers, or of one, pass through each other.</summary>
    public static void IgnoreLayers(int a, int b, bool ignore = true)
    {
        Set(a, b);
        Set(b, a);

        void Set(int layer, int other)
        {
            if (ignore) ignored[layer] |= 1 << other;
            else ignored[layer] &= ~(1 << other);
        }
    }

    /// <summary>The layers that do not let bodies of this one through.</summary>
    public static int CollisionMask(int layer) => ~ignored[layer];

    internal static bool Meet(Collider a, Collider b) => (ignored[a.Object.Layer] & 1 << b.Object.Layer) == 0;

    internal static void Reset()
    {
        Gravity = earth;
        Array.Clear(ignored);
    }
}
