using System.Collections.Concurrent;

namespace Engine;

/// <summary>
/// What was destroyed in this frame and still has its last callbacks to come. Scenes and menus that are built beside the main thread
/// destroy things, too.
/// </summary>
static class Destructions
{
    static readonly ConcurrentQueue<SceneObject> objects = new();
    static readonly ConcurrentQueue<Component> components = new();

    public static void Add(SceneObject destroyed) => objects.Enqueue(destroyed);

    public static void Add(Component destroyed) => components.Enqueue(destroyed);

    /// <summary>Goes on until nothing is left, since last callbacks may destroy more.</summary>
    public static void Finish()
    {
        while (true)
        {
            if (objects.TryDequeue(out var thing)) thing.FinishDestruction();
            else if (components.TryDequeue(out var component)) component.FinishDestruction();
            else return;
        }
    }
}
