namespace Engine;

/// <summary>What was destroyed in this frame and still has its last callbacks to come.</summary>
static class Destructions
{
    static readonly List<SceneObject> objects = [];
    static readonly List<Component> components = [];

    public static void Add(SceneObject destroyed) => objects.Add(destroyed);

    public static void Add(Component destroyed) => components.Add(destroyed);

    /// <summary>By index, since last callbacks may destroy more.</summary>
    public static void Finish()
    {
        for (int o = 0, c = 0; o < objects.Count || c < components.Count;)
        {
            if (o < objects.Count) objects[o++].FinishDestruction();
            else components[c++].FinishDestruction();
        }
        objects.Clear();
        components.Clear();
    }
}
