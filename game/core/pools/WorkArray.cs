namespace Qel.Pools;

/// <summary>A large array for work that comes again and again, on any thread. It is to be disposed of after that work.</summary>
public sealed class WorkArray<T> : IPoolable, IDisposable
{
    /// <summary>More than all workers that make an island need at once.</summary>
    const int most = 16;

    static readonly ThreadSafePool<WorkArray<T>> pool = new(most);

    bool isTaken;

    /// <summary>At least as many as were asked for.</summary>
    public T[] items { get; private set; } = [];

    /// <param name="value">What the items are at first.</param>
    public static WorkArray<T> Take(int length, T value)
    {
        var array = pool.Take();
        if (array.items.Length < length) array.items = new T[length];
        Array.Fill(array.items, value, 0, length);
        return array;
    }

    public void Dispose()
    {
        if (isTaken) pool.Return(this);
    }

    void IPoolable.OnRemoved() => isTaken = true;

    void IPoolable.OnReturned() => isTaken = false;
}
