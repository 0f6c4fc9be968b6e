namespace Varnhold.Skerrywar;

/// <summary>
/// A template that keeps copies of itself ready: arrows, axes, torches, ragdolls. A copy is free while its object is off.
/// </summary>
/// <remarks>
/// Ask the template for copies, and give a copy back, or just switch it off. <see cref="PoolManager"/> makes them ahead of a battle.
/// </remarks>
public class SelfPoolingPrefab : Component
{
    public int initialPoolSize = 16;

    /// <summary>Whether the pool doubles when all copies are in use, up to <see cref="maxSize"/>.</summary>
    public bool canGrow;

    public int maxSize = 256;

    readonly List<SelfPoolingPrefab> instances = [];
    SceneObject? poolRoot;
    int size, nextIndex;

    /// <summary>The template that a copy belongs to; null on the template itself.</summary>
    SelfPoolingPrefab? source;

    /// <summary>Told each time a copy is handed out.</summary>
    protected virtual void OnSpawned() { }

    /// <summary>Told once to a new copy.</summary>
    protected virtual void OnInstantiated() { }

    /// <summary>Hands out the copy that has rested longest, active. Null when all are in use and there may be no more.</summary>
    public SelfPoolingPrefab? GetInstance()
    {
        if (!poolRoot.IsAlive())
        {
            Log.Warning($"Self-Pooling Prefab [{Name}] is being created on-demand (add it to the pool manager)");
            Initialize();
        }
        int? firstDead = null;
        for (var i = 0; i < instances.Count; i++)
        {
            var at = (i + nextIndex) % instances.Count;
            var instance = instances[at];
            if (instance.IsDestroyed) firstDead ??= at;
            else if (!instance.Object.Active)
            {
                nextIndex = at + 1;
                return HandOut(instance);
            }
        }
        if (firstDead is { } place) return HandOut(instances[place] = CreateInstance());
        if (Grow()) return GetInstance();
        Log.Warning("Pool failed to spawn an item");
        return null;
    }

    /// <summary>Hands out a copy and gives another of its components.</summary>
    public T? GetInstance<T>() where T : class => GetInstance() is { } instance ? instance as T ?? instance.Get<T>() : null;

    public void ReturnToPool()
    {
        Object.Active = false;
        ReturnToParent();
    }

    /// <summary>Hangs a copy back below the pool's object, without moving it in the world: it may hang in somebody's hand.</summary>
    protected void ReturnToParent()
    {
        if (source.Alive()?.poolRoot.Alive() is { } home && Object.Parent != home) Object.SetParent(home);
    }

    /// <summary>A copy goes off together with the object it hangs on. It has to leave that, or it could not be used again.</summary>
    protected override void OnDisable()
    {
        if (source is not null) ReturnToPool();
    }

    /// <summary>Makes the copies, unless they are there already.</summary>
    public void Initialize()
    {
        if (poolRoot.IsAlive()) return;
        poolRoot = PoolManager.Instance.container.Add(new SceneObject(Name + "Pool"));
        instances.Clear();
        nextIndex = 0;
        Fill(initialPoolSize);
    }

    /// <summary>Replaces copies that somebody has destroyed.</summary>
    public void RepairPool()
    {
        instances.RemoveAll(static i => i.IsDestroyed);
        Fill(size);
    }

    /// <summary>Destroys all copies.</summary>
    public void Clear()
    {
        foreach (var instance in instances) instance.Object.Destroy();
        instances.Clear();
        poolRoot?.Destroy();
        poolRoot = null;
    }

    bool Grow()
    {
        if (!canGrow) return false;
        var count = instances.Count;
        Fill(Math.Min(2 * count, maxSize));
        if (instances.Count > count) return true;
        Log.Error("Pool failed to grow beyond " + count);
        return false;
    }

    void Fill(int count)
    {
        size = count;
        while (instances.Count < count) instances.Add(CreateInstance());
    }

    SelfPoolingPrefab CreateInstance()
    {
        var copy = this.Clone();
        copy.source = this;
        copy.Object.SetParent(poolRoot);
        copy.OnInstantiated();
        copy.Object.Active = false;
        return copy;
    }

    static SelfPoolingPrefab HandOut(SelfPoolingPrefab instance)
    {
        instance.Object.Active = true;
        instance.OnSpawned();
        return instance;
    }
}
