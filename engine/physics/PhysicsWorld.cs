namespace Engine;

/// <summary>The bodies' part in a frame.</summary>
static class PhysicsWorld
{
    static readonly List<RigidBody> bodies = [];

    public static void Enter(RigidBody body) => bodies.Add(body);

    public static void Leave(RigidBody body) => bodies.Remove(body);

    /// <summary>Before the components' own physics steps.</summary>
    public static void BeginStep()
    {
        foreach (var body in bodies) body.ShowStepped();
    }

    /// <summary>Moves the bodies on by one step and reports their contacts.</summary>
    public static void Step()
    {
        if (bodies.Count == 0) return;
        Colliders.Refresh();   // what moved may wake bodies
        foreach (var body in bodies) body.BeginStep();
        foreach (var body in bodies)
            if (body is { free: not null, IsAsleep: false }) Contacts.Find(body);
        Solver.Run();
        foreach (var body in bodies) body.EndStep();
        Contacts.Tell();
    }

    /// <summary>After the physics steps of a frame, or without any.</summary>
    public static void BeginFrame()
    {
        foreach (var body in bodies) body.ShowDrawn(Time.PhysicsFraction);
    }

    /// <summary>A collider comes, moves or goes: the free bodies at the place may have to fall, or to make way.</summary>
    public static void Disturb(Collider collider, Box around)
    {
        if (collider.Trigger || collider.Body?.free is not null) return;
        foreach (var body in bodies)
            if (body.free is not null && body != collider.Body) body.Disturb(collider, around);
    }

    public static void Reset()
    {
        Physics.Reset();
        Colliders.Reset();
        Solver.Reset();
    }
}
