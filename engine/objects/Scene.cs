namespace Engine;

/// <summary>A loaded part of the world: its topmost objects, in order.</summary>
public sealed class Scene(string name)
{
    internal readonly List<SceneObject> roots = [];

    public string Name => name;

    /// <summary>False while the scene is still loading, and again once it is unloaded.</summary>
    public bool IsLoaded { get; internal set; }

    public IReadOnlyList<SceneObject> Roots => roots;

    /// <summary>Puts an object into the scene as a root; it wakes before this returns.</summary>
    public SceneObject Add(SceneObject root)
    {
        if (root.Parent is not null) root.SetParent(null);
        root.Scene?.roots.Remove(root);
        Enter(root);
        root.RefreshActivity();
        return root;
    }

    internal void Enter(SceneObject root)
    {
        root.ownScene = this;
        roots.Add(root);
    }

    public override string ToString() => name;
}
