namespace Engine;

/// <summary>The bodies' part in a frame.</summary>
static class PhysicsWorld
{
    /// <summary>Moves the bodies on by one step and reports their contacts.</summary>
    public static void Step() { }
}
