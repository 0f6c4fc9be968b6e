/*
 * Copies move between resting below this object and hanging elsewhere. Initialize comes first, as
 * it sets the template that Get clones once the list is empty. Return parks a copy again, and its
 * parent alone shows whether it rests.
 */
namespace Varnhold.Skerrywar;

/// <summary>The resting copies of one template. They hang below this object, which is off.</summary>
public sealed class PrefabPool : Component
{
    readonly List<PoolablePrefab> available = [];
    internal PoolablePrefab template = null!;

    internal void Initialize(PoolablePrefab template, int count)
    {
        Object.Active = false;
        // PooledPrefabManager.Get looks for the pool here; without it, each request would create
        // another.
        template.pool = this;
        this.template = template;
        for (var i = 0; i < count; i++) Park(CreateInstance());
    }

    public PoolablePrefab Get(SceneObject? parent = null)
    {
        var instance = available.PopLast();
        if (instance is null)
        {
            Log.Warning($"{template.Name} pool empty, instantiating");
            instance = CreateInstance();
        }
        instance.Object.SetParent(parent);
        instance.OnPoolSpawned();
        return instance;
    }

    /// <summary>Takes a copy back. One that rests here already is left alone.</summary>
    public void Return(PoolablePrefab instance)
    {
        // A copy hung below this object while in use would be taken for resting and not listed.
        if (instance.Object.Parent != Object) Park(instance);
    }

    void Park(PoolablePrefab instance)
    {
        available.Add(instance);
        instance.Object.SetParent(Object);
        instance.OnPoolReturned();
    }

    PoolablePrefab CreateInstance()
    {
        var instance = template.Clone();
        instance.Object.SetParent(Object);
        instance.pool = this;
        instance.OnPoolCreated();
        return instance;
    }
}
