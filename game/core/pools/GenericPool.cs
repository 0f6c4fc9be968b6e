namespace Qel.Pools;

/// <summary>Plain objects that are used for a moment, again and again.</summary>
/// <param name="onGet">Done to each object that is handed out.</param>
/// <param name="onRelease">Done to each object that comes back.</param>
public sealed class GenericPool<T>(Action<T>? onGet, Action<T>? onRelease) where T : class, new()
{
    readonly Stack<T> stack = new();
    readonly HashSet<T> inactive = new(ReferenceEqualityComparer.Instance);

    public int CreatedCount { get; private set; }

    public int InactiveCount => stack.Count;

    public int ActiveCount => CreatedCount - InactiveCount;

    public T Get()
    {
        if (stack.TryPop(out var item)) inactive.Remove(item);
        else
        {
            item = new T();
            CreatedCount++;
        }
        onGet?.Invoke(item);
        return item;
    }

    /// <summary>Takes an object back. One that is back already is refused, as two callers would get it.</summary>
    public void Release(T item)
    {
        if (!inactive.Add(item))
        {
            Log.Error("Internal error. Trying to destroy object that is already released to pool.");
            return;
        }
        onRelease?.Invoke(item);
        stack.Push(item);
    }
}
