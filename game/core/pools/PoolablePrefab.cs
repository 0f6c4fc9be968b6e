namespace Varnhold.Skerrywar;

/// <summary>A template whose copies are kept by the <see cref="PooledPrefabManager"/>: bombs and mines.</summary>
public abstract class PoolablePrefab : Component
{
    /// <summary>The pool, known to the template and to each copy.</summary>
    internal PrefabPool? pool;

    public Quaternion templateLocalRotation => pool!.template.Transform.LocalRotation;

    /// <summary>Hands out a copy of this template.</summary>
    /// <param name="parent">The object below which the copy hangs from now on, without moving in the world; the scene itself if not
    /// given.</param>
    public T Spawn<T>(SceneObject? parent = null) where T : class
    {
        var instance = PooledPrefabManager.Get(this, parent);
        return instance as T ?? instance.Get<T>() ?? throw new InvalidOperationException($"{Name} has no {typeof(T).Name}");
    }

    public void ReturnToPool() => pool!.Return(this);

    /// <summary>Told once to a new copy.</summary>
    protected internal virtual void OnPoolCreated() { }

    /// <summary>Told each time a copy is handed out.</summary>
    protected internal virtual void OnPoolSpawned() { }

    /// <summary>Told each time a copy comes to rest, also when it was made ahead.</summary>
    protected internal virtual void OnPoolReturned() { }
}
