namespace Qel.Pools;

/// <summary>Ready-made objects that threads may share. What came back last is handed out first.</summary>
/// <remarks>The objects are told outside of the lock, so they may take their time.</remarks>
public sealed class ThreadSafePool<T> where T : IPoolable, new()
{
    readonly List<T> items;
    readonly Lock syncRoot = new();

    /// <param name="count">How many objects are made now. No more are made later.</param>
    public ThreadSafePool(int count)
    {
        items = new(count);
        for (var i = 0; i < count; i++) Return(new T());
    }

    /// <summary>Hands out an object. An empty pool throws.</summary>
    public T Take()
    {
        T item;
        lock (syncRoot)
        {
            item = items[^1];
            items.RemoveAt(items.Count - 1);
        }
        item.OnRemoved();
        return item;
    }

    /// <summary>Fills a list anew. If there are too few objects, it stays empty, and the pool as it is.</summary>
    /// <param name="count">How many to take; -1 for as many as the list has room for.</param>
    public void TakeInto(List<T> list, int count = -1)
    {
        if (count == -1) count = list.Capacity;
        list.Clear();
        lock (syncRoot)
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThan(count, items.Count);
            list.Capacity = count;
            for (var i = 0; i < count; i++) list.Add(items[items.Count - 1 - i]);
            items.RemoveRange(items.Count - count, count);
        }
        foreach (var item in list) item.OnRemoved();
    }

    public void Return(T item)
    {
        item.OnReturned();
        lock (syncRoot) items.Add(item);
    }

    /// <summary>Takes back all objects of a list, and empties it.</summary>
    public void Return(List<T> list)
    {
        foreach (var item in list) item.OnReturned();
        lock (syncRoot) items.AddRange(list);
        list.Clear();
    }
}
