namespace Qel.Pools;

/// <summary>Large lists for work that comes again: building islands and meshes. For the main thread only.</summary>
public static class ListPool<T>
{
    /// <summary>The free lists, sorted by capacity, the smallest first.</summary>
    static readonly List<List<T>> pool = [];

    /// <summary>An empty list with room for so many, or the largest there is.</summary>
    public static List<T> Get(int minCapacity = 0)
    {
        if (pool.Count == 0) return new(minCapacity);
        var i = 0;
        while (i < pool.Count - 1 && pool[i].Capacity < minCapacity) i++;
        var list = pool[i];
        pool.RemoveAt(i);
        return list;
    }

    /// <summary>Takes a list back. To be called once, by whoever got the list, after its last use.</summary>
    public static void Release(List<T> list)
    {
        if (pool.Contains(list)) throw new InvalidOperationException("The list was already given back");
        list.Clear();
        var i = 0;
        while (i < pool.Count && pool[i].Capacity < list.Capacity) i++;
        pool.Insert(i, list);
    }

    /// <summary>Makes lists until so many of at least that capacity are ready.</summary>
    public static void Prewarm(int capacity, int count)
    {
        while (pool.Count < count) Release(new(capacity));
    }
}
