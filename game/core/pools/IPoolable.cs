namespace Qel.Pools;

/// <summary>Told when it is handed out by a pool and taken back.</summary>
public interface IPoolable
{
    /// <summary>
    /// Told once, before all else, to which pool the element belongs. One that returns itself keeps the pool: <c>this.pool = pool as
    /// ElementPool&lt;Coin&gt;</c>.
    /// </summary>
    void SetPool<T>(ElementPool<T> pool) where T : Component, IPoolable { }

    void OnRemoved();

    void OnReturned();
}
