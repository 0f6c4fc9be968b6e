namespace Qel.Pools;

/// <summary>A fixed stock of objects that several threads take from and return to. What came back last goes out first.</summary>
public sealed class ThreadSafePool<T> where T : class, IPoolable, new()
{
    readonly Lock syncRoot = new();
    readonly List<T> items;

    public ThreadSafePool(int count)
    {
        items = new(count);
        for (var i = 0; i < count; i++) Return(new T());
    }

    public T Take()
    {
        T item;
        lock (syncRoot) item = items.PopLast() ?? throw new InvalidOperationException($"The pool of {typeof(T).Name} is empty");
        item.OnRemoved();
        return item;
    }

    /// <summary>Fills the list with so many objects. If there are fewer, it fails and leaves the list empty.</summary>
    /// <param name="count">−1: as many as the list has room for.</param>
    public void TakeInto(List<T> list, int count = -1)
    {
        if (count < 0) count = list.Capacity;
        list.Clear();
        lock (syncRoot)
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThan(count, items.Count);
            for (var i = 0; i < count; i++) list.Add(items.PopLast()!);
        }
        foreach (var item in list) item.OnRemoved();
    }

    public void Return(T item)
    {
        item.OnReturned();
        lock (syncRoot) items.Add(item);
    }

    /// <summary>Takes back all that is in the list and empties it.</summary>
    public void Return(List<T> list)
    {
        foreach (var item in list) item.OnReturned();
        lock (syncRoot) items.AddRange(list);
        list.Clear();
    }
}
