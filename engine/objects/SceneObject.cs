namespace Engine;

/// <summary>A named thing in a tree of things. What it does is up to its components.</summary>
/// <remarks>Written as the tree it is: <c>new SceneObject("Ship") { new Hull(), new SceneObject("Mast") { … } }</c>.</remarks>
public sealed class SceneObject : IEnumerable
{
    readonly List<Component> components = new(4);
    readonly List<SceneObject> children = [];
    bool active = true;
    internal SceneObject? cloneTarget;

    public SceneObject(string name, int layer = 0) : this(name, new Transform(), layer) { }

    public SceneObject(string name, Transform transform, int layer = 0)
    {
        Name = name;
        Layer = layer;
        Transform = transform;
        Attach(transform);
    }

    public string Name { get; set; }

    /// <summary>The object's layer, 0 to 31: it decides which cameras draw the object and which physics queries find it.</summary>
    public int Layer { get; set; }

    public Transform Transform { get; }

    public SceneObject? Parent { get; private set; }

    /// <summary>The scene of the topmost object above this one; none for templates.</summary>
    public Scene? Scene => Root.ownScene;

    internal Scene? ownScene;

    public bool IsDestroyed { get; private set; }

    /// <summary>The object's own switch, whatever is above it.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value) return;
            active = value;
            RefreshActivity();
        }
    }

    /// <summary>Whether the object and all above it are on, and the topmost one stands in a loaded scene.</summary>
    public bool ActiveInScene { get; private set; }

    public IReadOnlyList<SceneObject> Children => children;

    public IReadOnlyList<Component> Components => components;

    public SceneObject Root
    {
        get
        {
            var top = this;
            while (top.Parent is { } above) top = above;
            return top;
        }
    }

    /// <summary>Place among its siblings, or among the roots of its scene. A higher place is drawn later in the interface.</summary>
    public int SiblingIndex
    {
        get => Siblings?.IndexOf(this) ?? 0;
        set
        {
            if (IsDestroyed || Siblings is not { } siblings) return;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.Transform.ChildOrderChanged();
        }
    }

    List<SceneObject>? Siblings => Parent?.children ?? ownScene?.roots;

    /// <summary>Where the object stands in the tree, for messages: "Island/Houses/Mill".</summary>
    public string Path => Parent is null ? Name : Parent.Path + "/" + Name;

    // Building the tree

    public T Add<T>(T component) where T : Component
    {
        Attach(component);
        if (ActiveInScene) component.Wake();
        return component;
    }

    public T Add<T>() where T : Component, new() => Add(new T());

    public Component Add(Type type) => Add(ComponentCopier.Of(type).Create());

    public SceneObject Add(SceneObject child)
    {
        child.SetParent(this, keepWorldPose: false);
        return child;
    }

    void Attach(Component component)
    {
        if (component.Object is not null) throw new InvalidOperationException($"{component} already belongs to an object");
        if (component is Transform && components.Count > 0) throw new InvalidOperationException($"{Path} already has a transform");
        component.Object = this;
        components.Add(component);
    }

    internal void Forget(Component component) => components.Remove(component);

    /// <summary>Hangs the object below another one, as its last child, or makes it a root of its scene (null).</summary>
    /// <param name="keepWorldPose">Stay where it is in the world; else the local pose stays and the object moves.</param>
    public void SetParent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (IsDestroyed) return;   // a callback can't save an object that is being destroyed
        if (parent == Parent && (parent is not null || ownScene is not null))
        {
            SiblingIndex = int.MaxValue;
            return;
        }
        for (var above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Path} can't hang below itself");
        if (parent is { IsDestroyed: true })
            throw new InvalidOperationException($"{Path} can't go below {parent.Path}, which is destroyed");

        var pose = keepWorldPose ? Transform.WorldPose : default;
        var scene = parent is null ? Scene : null;
        LeaveSiblings();
        Parent = parent;
        if (parent is not null) parent.children.Add(this);
        else if (scene is not null) scene.Enter(this);
        Transform.ParentChanged();
        if (keepWorldPose) Transform.WorldPose = pose;
        parent?.Transform.ChildOrderChanged();
        RefreshActivity();
        TellParentChanged();
    }

    void LeaveSiblings()
    {
        Siblings?.Remove(this);
        ownScene = null;
        Parent?.Transform.ChildOrderChanged();
    }

    void TellParentChanged()
    {
        for (var i = 0; i < components.Count; i++) components[i].CallParentChanged();
        for (var i = 0; i < children.Count; i++) children[i].TellParentChanged();
    }

    // Searching: only what lives, own object first, then depth first in child order

    /// <summary>The first component of a class or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found) return found;
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The nearest T on this object or above it.</summary>
    public T? GetAbove<T>(bool inactive = true) where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if ((inactive || at.ActiveInScene) && at.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first T on this object or below it.</summary>
    /// <param name="inactive">Also on objects that are off. Templates are never on.</param>
    public T? GetBelow<T>(bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInScene) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in children)
            if (child.GetBelow<T>(inactive) is { } found) return found;
        return null;
    }

    public List<T> AllBelow<T>(bool inactive = false) where T : class
    {
        var found = new List<T>();
        AllBelow(found, inactive);
        return found;
    }

    /// <summary>Adds every T on this object or below it to <paramref name="results"/>.</summary>
    public void AllBelow<T>(List<T> results, bool inactive = false) where T : class
    {
        if (!inactive && !ActiveInScene) return;
        foreach (var component in components)
            if (component is T found) results.Add(found);
        foreach (var child in children) child.AllBelow(results, inactive);
    }

    /// <summary>Follows child names, such as "Container/Image/Text"; objects that are off count too.</summary>
    public SceneObject? Child(string path)
    {
        var at = this;
        foreach (var part in path.AsSpan().Split('/'))
        {
            if (at.ChildNamed(path.AsSpan()[part]) is not { } next) return null;
            at = next;
        }
        return at;
    }

    SceneObject? ChildNamed(ReadOnlySpan<char> name)
    {
        foreach (var child in children)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }

    // Activity

    internal void RefreshActivity()
    {
        var now = ShouldBeActive;
        if (now == ActiveInScene) return;
        var changed = Lists<SceneObject>.Take();
        MarkActivity(now, changed);
        TellActivity(now, changed);
        Lists<SceneObject>.Return(changed);
    }

    /// <summary>Wakes the roots of a new scene together, so that the first to wake already finds the others active.</summary>
    internal static void Wake(List<SceneObject> roots)
    {
        var changed = Lists<SceneObject>.Take();
        foreach (var root in roots)
            if (root.ShouldBeActive) root.MarkActivity(true, changed);
        TellActivity(true, changed);
        Lists<SceneObject>.Return(changed);
    }

    bool ShouldBeActive => active && !IsDestroyed && (Parent is null ? ownScene is { IsLoaded: true } : Parent.ActiveInScene);

    /// <summary>Callbacks may switch, add and destroy, so each object is looked at again at its turn.</summary>
    static void TellActivity(bool now, List<SceneObject> changed)
    {
        foreach (var item in changed)
        {
            for (var i = 0; i < item.components.Count && item.ActiveInScene == now; i++)
            {
                if (now) item.components[i].Wake();
                else item.components[i].Sleep();
            }
        }
    }

    void MarkActivity(bool now, List<SceneObject> changed)
    {
        if (ActiveInScene == now) return;
        ActiveInScene = now;
        changed.Add(this);
        foreach (var child in children)
            if (child.active) child.MarkActivity(now, changed);
    }

    // Copying and destroying

    /// <summary>Prepares, on a worker, what the first <see cref="Clone"/> of such a tree takes a few frames for.</summary>
    public void PrepareClones()
    {
        Type[] types = [.. AllBelow<Component>(inactive: true).Select(static component => component.GetType()).Distinct()];
        Workers.Run(() => Array.ForEach(types, static type => ComponentCopier.Of(type)));
    }

    /// <summary>Copies the object and all below it. References to something inside the tree refer to its copy.</summary>
    /// <remarks>See <see cref="ComponentCopier"/> for what is copied. Below an active parent the copy is awake on return.</remarks>
    public SceneObject Clone(SceneObject? parent = null, string? name = null)
    {
        var copy = TreeCloner.Clone(this);
        if (name is not null) copy.Name = name;
        if (parent is not null) copy.SetParent(parent, keepWorldPose: false);
        return copy;
    }

    /// <summary>Takes the object out of sight, searches and lists at once; the last callbacks come at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        var parent = Parent;
        LeaveSiblings();
        Parent = parent;   // for their last callbacks, destroyed objects still know where they hung
        MarkDestroyed();
        Destructions.Add(this);
    }

    /// <summary>Like <see cref="Destroy"/>, with the last callbacks before this returns.</summary>
    public void DestroyNow()
    {
        Destroy();
        FinishDestruction();
    }

    void MarkDestroyed()
    {
        IsDestroyed = true;
        ActiveInScene = false;
        foreach (var component in components) component.MarkDestroyed();
        foreach (var child in children) child.MarkDestroyed();
    }

    internal void FinishDestruction()
    {
        for (var i = 0; i < components.Count; i++) components[i].FinishDestruction();
        for (var i = 0; i < children.Count; i++) children[i].FinishDestruction();
    }

    public override string ToString() => Path;

    IEnumerator IEnumerable.GetEnumerator() => children.GetEnumerator();
}
