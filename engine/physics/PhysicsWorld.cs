namespace Engine;

/// <summary>The bodies' part in a frame.</summary>
static class PhysicsWorld
{
    /// <summary>All running bodies, and those among them that move freely.</summary>
    public static readonly List<RigidBody> bodies = [], free = [];

    /// <summary>Brings the transforms to where the bodies are, before the components' own physics steps.</summary>
    public static void BeginStep()
    {
        foreach (var body in bodies) body.ShowStepped();
    }

    /// <summary>Moves the bodies on by one step and reports their contacts.</summary>
    public static void Step()
    {
        Colliders.Refresh();   // which may wake bodies
        foreach (var body in bodies) body.BeginStep();
        foreach (var body in free)
            if (!body.IsAsleep) Contacts.Find(body);
        Solver.Run();
        foreach (var body in free) body.EndFreeStep();
        Contacts.Tell();
    }

    /// <summary>Brings the transforms to where the bodies are drawn, after the physics steps of a frame or without any.</summary>
    public static void BeginFrame()
    {
        foreach (var body in bodies) body.ShowDrawn(Time.PhysicsFraction);
    }

    /// <summary>Tells the free bodies in a box that a collider there comes, moves or goes.</summary>
    public static void Disturb(Collider collider, Box around)
    {
        if (free.Count == 0 || collider.Trigger || collider.Body is { Free: not null }) return;
        around = around.Grown(0.01f);   // for bodies that only just touch the collider
        foreach (var body in free) body.Disturb(collider, around);
    }

    public static void Reset()
    {
        Physics.Reset();
        Colliders.moved.Clear();
        Solver.Reset();
    }
}
