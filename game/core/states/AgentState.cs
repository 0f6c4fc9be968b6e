namespace Varnhold.Skerrywar;

/// <summary>
/// A node in a tree of things that somebody may be doing: a soldier, a squad, a house, a widget. An active node has
/// active ancestors; exclusive siblings put each other out.
/// </summary>
public class AgentState
{
    readonly AgentStateRoot? root;
    readonly List<AgentState> children = [];
    Action? onUpdate;

    /// <summary>Called each time the node becomes active, after those of its ancestors.</summary>
    public Action? onEnter;

    /// <summary>Called each time the node becomes inactive, after those of its descendants.</summary>
    public Action? onExit;

    /// <summary>Called after <see cref="onEnter"/> and <see cref="onExit"/>, with the new value.</summary>
    public Action<bool>? onActiveChanged;

    /// <summary>Called when the node is active and none of its exclusive children is: the place for a default behaviour.</summary>
    public Action? onVacant;

    /// <summary>Lines for a developer who looks at this node.</summary>
    public readonly List<Func<string>> debugInfo = [];

    public string name;
    readonly bool exclusive;

    internal AgentState(AgentStateRoot root)
    {
        name = "Root";
        Apply(true);
        this.root = root;
    }

    public AgentState(string name, AgentState parent, bool active = false, bool exclusive = false)
    {
        this.name = name;
        changeTime = Time.Now;
        SetParent(parent);
        var top = parent;
        while (top.parent is { } above) top = above;
        root = top.root;
        this.exclusive = exclusive;
        SetActive(active);
    }

    public AgentState(string name, AgentStateRoot root, bool active = false, bool exclusive = false)
        : this(name, root.rootState, active, exclusive) { }

    public bool isActive { get; private set; }

    public AgentState? parent { get; private set; }

    internal List<AgentState> Children => children;

    public IReadOnlyList<AgentState> siblings => parent!.children;

    /// <summary>Game time of the last change.</summary>
    public double changeTime { get; set; }

    public float timeActive => isActive ? (float)(Time.Now - changeTime) : 0;

    public float timeInactive => isActive ? 0 : (float)(Time.Now - changeTime);

    /// <summary>Whether anybody has ever hung an update on this node.</summary>
    public bool hasUpdate { get; private set; }

    public bool Activate() => SetActive(true);

    public bool Deactivate() => SetActive(false);

    /// <summary>Switches the node with all that follows from it. False if it was already as asked.</summary>
    public bool SetActive(bool value)
    {
        if (value == isActive) return false;
        Apply(value);
        root?.MarkDirty();
        if (value) CheckVacancy();
        else if (parent is { isActive: true }) parent.CheckVacancy();
        return true;
    }

    void Apply(bool value)
    {
        if (value == isActive) return;
        changeTime = Time.Now;
        if (value)
        {
            if (exclusive) PutOutSiblings();
            parent?.Apply(true);
            isActive = true;
            onEnter?.Invoke();
        }
        else
        {
            for (var i = 0; i < children.Count; i++) children[i].Apply(false);
            isActive = false;
            onExit?.Invoke();
        }
        onActiveChanged?.Invoke(value);
    }

    void PutOutSiblings()
    {
        if (parent is null)
        {
            Log.Error("exclusive && !parent " + name);
            return;
        }
        for (var i = 0; i < parent.children.Count; i++)
            if (parent.children[i] is { exclusive: true } sibling && sibling != this) sibling.Apply(false);
    }

    void CheckVacancy()
    {
        foreach (var child in children)
            if (child is { isActive: true, exclusive: true }) return;
        onVacant?.Invoke();
    }

    /// <summary>
    /// Calls <see cref="onVacant"/> on the vacant nodes of this active subtree, so that their default behaviours get another chance.
    /// </summary>
    public void RefreshVacancy()
    {
        if (!isActive) return;
        CheckVacancy();
        for (var i = 0; i < children.Count; i++) children[i].RefreshVacancy();
    }

    public void SetParent(AgentState? value)
    {
        if (value == parent) return;
        parent?.children.Remove(this);
        parent = value;
        value?.children.Add(this);
    }

    /// <summary>Runs the handler once a frame while the node is active.</summary>
    public void AddUpdate(Action handler)
    {
        onUpdate += handler;
        if (hasUpdate) return;
        hasUpdate = true;
        root?.MarkDirty();
    }

    public void RemoveUpdate(Action handler) => onUpdate -= handler;

    /// <summary>Tells the handler how things are now, and then of every change.</summary>
    public void AddActiveChangedListener(Action<bool> handler)
    {
        handler(isActive);
        onActiveChanged += handler;
    }

    public void InvokeUpdate() => onUpdate?.Invoke();

    /// <summary>Runs the updates of the active nodes, parents first. For trees that no <see cref="AgentStateRoot"/> drives.</summary>
    public void UpdateTree()
    {
        if (!isActive) return;
        InvokeUpdate();
        for (var i = 0; i < children.Count; i++) children[i].UpdateTree();
    }

    /// <summary>Takes the subtree apart without running any exit handler.</summary>
    public void Destroy()
    {
        for (var i = children.Count - 1; i >= 0; i--) children[i].Destroy();
        SetParent(null);
        onUpdate = onVacant = onEnter = onExit = null;
        onActiveChanged = null;
        debugInfo.Clear();
    }

    public override string ToString() => "AgentState_" + name;
}
