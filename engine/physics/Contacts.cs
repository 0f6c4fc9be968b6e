/*
 * Gathers the touches of a physics step and later reports them to the contact handlers. Find
 * searches the collider tree around each solid of a free body, hands the pairs to Solver.Push and
 * keeps those that touch in the shared list. Tell informs both sides of each and empties the list,
 * so it has to follow the Find calls of its step.
 */
namespace Engine;

/// <summary>Finds which colliders touch in a step, for the solver and for those who want to know.</summary>
static class Contacts
{
    readonly record struct Found(SolidCollider Own, Collider Other, Bump Bump, Vector3 Velocity, bool Begins);

    static readonly List<Found> found = [];

    /// <summary>Finds what touches a body that moves freely.</summary>
    public static void Find(RigidBody body)
    {
        foreach (var own in body.solids)
        {
            if (own.Trigger) continue;
            var start = own.Bounds;
            // The search box spans the whole way of this step: with half size 0.5 at x = 0,
            // velocity 10 and a step of 0.02, it reaches from -0.5 to 0.7.
            var end = start with { Centre = start.Centre + body.Velocity * Time.PhysicsStep };
            var neighbours = new Neighbours(body, own, start.Including(end));
            Colliders.Now.Within(neighbours.reach, ref neighbours);
        }
    }

    readonly struct Neighbours(RigidBody body, SolidCollider own, Box reach) : IVisitor<Collider>
    {
        public readonly Box reach = reach;

        public float Visit(Collider other, float length)
        {
            if (other.Trigger || other.Body == body || !Physics.Meet(own, other)) return length;
            if (other.Body is { Free: { } free } partner)
            {
                // Two free bodies always meet in the same order: the first finds the second, unless the first sleeps.
                if (other is not SolidCollider theirs) return length;
                // The memory of touches lies with the body that comes first in Meet. With ids 3
                // and 7 that is 3, even when 7 finds the pair because 3 sleeps; a swapped order
                // would report a lasting touch as new.
                var isSecond = free.Twin.RigidBodyId < body.Free!.Twin.RigidBodyId;
                if (!isSecond) Meet(body, own, partner, theirs);
                else if (partner.IsAsleep) Meet(partner, theirs, body, own);
            }
            else if (other is MeshCollider mesh)
            {
                var surface = new Surface(body, own, mesh);
                mesh.Within(reach, ref surface);
                if (surface.touched) Add(body, own, mesh, surface.deepest, body.Velocity);
            }
            else Meet(body, own, null, (SolidCollider)other);
            return length;
        }
    }

    static void Meet(RigidBody body, SolidCollider own, RigidBody? partner, SolidCollider other)
    {
        if (Solver.Push(body.Free!.Twin, own.Solid, partner?.Free!.Twin, other.Solid, (own.id, other.id), out var bump))
            Add(body, own, other, bump, body.Velocity - (partner?.Velocity ?? Vector3.Zero));
    }

    /// <summary>The triangles that a body touches.</summary>
    struct Surface(RigidBody body, SolidCollider own, MeshCollider mesh) : IVisitor<int>
    {
        public Bump deepest;
        public bool touched;

        public float Visit(int triangle, float length)
        {
            // The upper half tells the triangles of a mesh apart: triangle 0 of mesh 5 gives 5 +
            // 2^32. This holds while collider ids stay below 2^32.
            var ids = (own.id, mesh.id | (ulong)(triangle + 1) << 32);
            if (!Solver.Push(body.Free!.Twin, own.Solid, null, mesh.TriangleAt(triangle), ids, out var bump)) return length;
            // Every touching triangle goes to the solver, but handlers get one contact for the
            // mesh, at its deepest.
            if (!touched || bump.Depth > deepest.Depth) deepest = bump;
            touched = true;
            return length;
        }
    }

    static void Add(RigidBody body, SolidCollider own, Collider other, Bump bump, Vector3 velocity)
    {
        // Null drops a further touch with the same collider in this step, as when two solids of
        // the body rest on one floor. After a touch in step 10, one in step 15 still counts as
        // staying, one in step 16 as beginning.
        if (body.Free!.Touches(other) is { } begins) found.Add(new(own, other, bump, velocity, begins));
    }

    /// <summary>The walk goes by index, since handlers may add and remove anything.</summary>
    public static void Tell()
    {
        for (var i = 0; i < found.Count; i++)
        {
            var (own, other, bump, velocity, begins) = found[i];
            Tell(own, new(other, bump.Point, bump.Normal, velocity), begins);
            Tell(other, new(own, bump.Point, -bump.Normal, -velocity), begins);
        }
        found.Clear();
    }

    static void Tell(Collider side, Contact contact, bool begins)
    {
        if (!side.IsRunning) return;
        var components = (side.Body?.Object ?? side.Object).Components;
        // Both sides are checked again before each component, since the handler before it may have
        // stopped either.
        for (var i = 0; i < components.Count && side.IsRunning && contact.Other.IsRunning; i++)
        {
            if (components[i] is not IContactHandler handler || !components[i].IsRunning) continue;
            try
            {
                if (begins) handler.OnContact(contact);
                else handler.OnContactStay(contact);
            }
            catch (Exception e) { Log.Exception(e, components[i]); }
        }
    }
}
