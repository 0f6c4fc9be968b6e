namespace Engine;

/// <summary>Finds who touches whom in a step, for the solver and for those who want to know.</summary>
static class Contacts
{
    readonly record struct Found(SolidCollider Own, Collider Other, Touch Touch, Vector3 Velocity, bool Begins);

    static readonly List<Found> found = [];

    /// <summary>Looks around a freely moving body.</summary>
    public static void Find(RigidBody body)
    {
        foreach (var collider in body.colliders)
        {
            if (collider is not SolidCollider { Trigger: false } own) continue;
            var neighbours = new Neighbours(body, own);
            Colliders.Tree.Within(Reach(body, own), ref neighbours);
        }
    }

    /// <summary>All that a collider passes through in this step.</summary>
    static Box Reach(RigidBody body, SolidCollider own)
    {
        var start = own.Bounds;
        return start.Including(start with { Centre = start.Centre + body.Velocity * Time.PhysicsStep });
    }

    readonly struct Neighbours(RigidBody body, SolidCollider own) : IVisitor<Collider>
    {
        public float Visit(Collider other, float length)
        {
            if (other.Trigger || other.Body == body || !Physics.Meet(own, other)) return length;
            if (other.Body is { free: not null } partner)
            {
                // Two free bodies are always taken in the same order. The first one finds the other, unless it sleeps.
                var first = partner.free.RigidBodyId < body.free!.RigidBodyId;
                if (other is not SolidCollider theirs || (first && !partner.IsAsleep)) return length;
                if (first) Pair(partner, theirs, body, own);
                else Pair(body, own, partner, theirs);
            }
            else if (other is MeshCollider mesh)
            {
                var surface = new Surface(body, own, mesh);
                mesh.Within(Reach(body, own), ref surface);
                if (surface.touched) Add(body, own, mesh, surface.deepest, body.Velocity);
            }
            else Pair(body, own, null, (SolidCollider)other);
            return length;
        }
    }

    static void Pair(RigidBody body, SolidCollider own, RigidBody? partner, SolidCollider other)
    {
        var velocity = body.Velocity - (partner?.Velocity ?? Vector3.Zero);
        if (Solver.Push(body.free!, own.solid, partner?.free, other.solid, (own.id, other.id), out var touch))
            Add(body, own, other, touch, velocity);
    }

    /// <summary>The triangles that a body touches.</summary>
    struct Surface(RigidBody body, SolidCollider own, MeshCollider mesh) : IVisitor<int>
    {
        public Touch deepest;
        public bool touched;

        public float Visit(int triangle, float length)
        {
            var ids = (own.id, mesh.id | (ulong)(triangle + 1) << 32);
            if (!Solver.Push(body.free!, own.solid, null, mesh.TriangleAt(triangle), ids, out var touch)) return length;
            if (!touched || touch.Depth > deepest.Depth) deepest = touch;
            touched = true;
            return length;
        }
    }

    static void Add(RigidBody body, SolidCollider own, Collider other, Touch touch, Vector3 velocity)
    {
        if (body.Touches(other) is { } begins) found.Add(new(own, other, touch, velocity, begins));
    }

    /// <summary>By index, since handlers may do anything.</summary>
    public static void Tell()
    {
        for (var i = 0; i < found.Count; i++)
        {
            var (own, other, touch, velocity, begins) = found[i];
            Tell(own, new(other, touch.Point, touch.Normal, velocity), begins);
            Tell(other, new(own, touch.Point, -touch.Normal, -velocity), begins);
        }
        found.Clear();
    }

    static void Tell(Collider side, Contact contact, bool begins)
    {
        if (!side.IsRunning || !contact.Other.IsRunning) return;
        var components = (side.Body?.Object ?? side.Object).Components;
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
