namespace Engine;

/// <summary>The scenes of the game: how each is built, and which are there now.</summary>
public static class Scenes
{
    static readonly Dictionary<string, Func<IEnumerable<SceneObject>>> builders = [];
    static readonly List<Scene> listed = [];
    static readonly List<SceneLoad> loading = [];
    static Scene kept = new("Kept") { IsLoaded = true };

    /// <summary>The scenes that are there or on their way, in the order in which they were asked for.</summary>
    public static IReadOnlyList<Scene> All => listed;

    /// <summary>Says how a scene is made. The objects come to life together, in their order, once all are built.</summary>
    public static void Define(string name, Func<IEnumerable<SceneObject>> build) => builders[name] = build;

    public static void Define(string name, Func<SceneObject> build) => Define(name, () => [build()]);

    /// <summary>A scene that is there or on its way.</summary>
    public static Scene? Find(string name) => listed.Find(s => s.Name == name);

    /// <summary>Starts to load a scene beside the others, or in their place.</summary>
    /// <param name="aside">Builds its tree on another thread from now on; the frame that needs it waits for the rest.</param>
    public static SceneLoad Load(string name, bool alone = false, bool aside = false)
    {
        if (!builders.TryGetValue(name, out var build)) throw new KeyNotFoundException($"There is no scene named \"{name}\"");
        var load = new SceneLoad(new Scene(name), aside ? BegunAside(build) : build, alone);
        listed.Add(load.Scene);
        loading.Add(load);
        return load;
    }

    static Func<IEnumerable<SceneObject>> BegunAside(Func<IEnumerable<SceneObject>> build)
    {
        var tree = Workers.Run(() => build().ToArray());
        return () => tree.GetAwaiter().GetResult();
    }

    /// <summary>A scene without a plan, at once: for tests and for things made in play.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name) { IsLoaded = true };
        listed.Add(scene);
        return scene;
    }

    public static void Unload(Scene scene)
    {
        if (!listed.Remove(scene)) return;
        loading.RemoveAll(l => l.Scene == scene);
        while (scene.roots.Count > 0) scene.roots[^1].Destroy();
        scene.IsLoaded = false;
    }

    /// <summary>Takes an object out of its scene, so that it outlives all of them.</summary>
    public static void Keep(SceneObject thing) => kept.Add(thing);

    /// <summary>The first active T in all scenes.</summary>
    public static T? First<T>(bool inactive = false) where T : class
    {
        foreach (var root in AllRoots())
            if (root.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    /// <summary>Every T in all scenes, scene by scene.</summary>
    public static List<T> Every<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        foreach (var root in AllRoots()) root.AllBelow(found, inactive);
        return found;
    }

    static IEnumerable<SceneObject> AllRoots() => listed.Where(s => s.IsLoaded).SelectMany(s => s.roots).Concat(kept.roots);

    /// <summary>Builds the scenes whose turn has come. One that is not yet allowed to start does not hold the others up.</summary>
    internal static void Advance()
    {
        for (var i = 0; i < loading.Count;)
        {
            var load = loading[i];
            if (!load.ActivationAllowed || load.Progress == 0)
            {
                i++;
                continue;
            }
            loading.RemoveAt(i);
            Activate(load);
        }
    }

    static void Activate(SceneLoad load)
    {
        if (load.alone)
        {
            foreach (var other in listed.Where(s => s != load.Scene && s.IsLoaded).ToArray()) Unload(other);
            Destructions.Finish();
            Time.LevelLoaded();
        }
        try
        {
            foreach (var root in load.build()) load.Scene.Enter(root);
        }
        catch (Exception e) when (e is not InvalidDataException)   // without its content the program can't go on
        {
            Log.Exception(e, $"Scene {load.Scene.Name}");
        }
        load.Scene.IsLoaded = true;
        SceneObject.Wake(load.Scene.roots);
        load.Done = true;
    }

    internal static void Quit()
    {
        foreach (var component in Every<Component>()) component.CallQuit();
    }

    /// <summary>Destroys everything and forgets all plans, for a new start in the same process.</summary>
    public static void Clear()
    {
        foreach (var scene in listed.ToArray()) Unload(scene);
        while (kept.roots.Count > 0) kept.roots[^1].Destroy();
        Destructions.Finish();
        Workers.Finish();
        kept = new("Kept") { IsLoaded = true };
        loading.Clear();
        builders.Clear();
    }
}
