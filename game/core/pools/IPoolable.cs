namespace Qel.Pools;

/// <summary>Told when it is handed out by a pool and taken back.</summary>
public interface IPoolable
{
    /// <summary>Once, first of all. An element that gives itself back keeps the pool: <c>this.pool = pool as ElementPool&lt;Coin&gt;</c>.</summary>
    void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable { }

    void OnRemoved();

    void OnReturned();
}
