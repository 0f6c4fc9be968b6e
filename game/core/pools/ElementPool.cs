namespace Qel.Pools;

/// <summary>Copies of one example for lists of changing length: rows, icons, banners, coins.</summary>
/// <remarks>
/// To show a list anew, call <see cref="ReturnAll"/> and then <see cref="Get"/> once an item: each item appears on the
/// object that showed it before.
/// </remarks>
public sealed class ElementPool<T> where T : Component, IPoolable
{
    readonly List<T> returned = [], removed = [];
    T? example;
    SceneObject? parent;

    /// <summary>Makes a pool that gets its example later, by <see cref="Init(T, SceneObject)"/>.</summary>
    public ElementPool() { }

    /// <param name="parent">The object below which the copies hang; that of the example if not given.</param>
    public ElementPool(T example, SceneObject? parent = null) => Init(example, parent);

    /// <summary>Makes a pool of elements that are there already. The first one becomes the example.</summary>
    public ElementPool(IEnumerable<T> elements, SceneObject? parent = null) => Init(elements, parent);

    public bool HasExample => example.IsAlive();

    /// <summary>Free elements; the last one is handed out next. To be read only.</summary>
    public List<T> available => WithoutDestroyed(returned);

    /// <summary>Elements that somebody has, in the order in which they were handed out. To be read and sorted only.</summary>
    public List<T> inUse => WithoutDestroyed(removed);

    public void Init(T example, SceneObject? parent = null)
    {
        this.example = example;
        this.parent = parent ?? example.Object.Parent;
        example.Object.Active = false;
    }

    public void Init(IEnumerable<T> elements, SceneObject? parent = null)
    {
        returned.AddRange(elements);
        Init(returned[0], parent);
        returned.RemoveAt(0);
        foreach (var element in returned)
        {
            element.SetPool(this);
            element.OnReturned();
        }
    }

    /// <summary>Hands out an element, which stays where it is among its siblings.</summary>
    public T Get()
    {
        var element = available.PopLast() ?? CreateElement();
        inUse.Add(element);
        element.OnRemoved();
        return element;
    }

    /// <summary>Takes an element back. One that is not in use is left alone, so that it may come back twice.</summary>
    public void Return(T element)
    {
        if (!removed.Remove(element) || element.IsDestroyed) return;
        returned.Add(element);
        if (element.Object.Parent != parent) element.Object.SetParent(parent, keepWorldPose: false);
        element.OnReturned();
    }

    public void ReturnAll()
    {
        while (inUse.PopLast() is { } element)
        {
            element.OnReturned();
            returned.Add(element);
        }
    }

    /// <summary>Makes one more element, to be handed out later.</summary>
    public void Grow()
    {
        var element = CreateElement();
        returned.Add(element);
        element.OnReturned();
    }

    /// <summary>Makes elements until there are so many, those in use included.</summary>
    public void Reserve(int count)
    {
        for (var i = GetTotalCount(); i < count; i++) Grow();
    }

    public int GetTotalCount() => available.Count + inUse.Count;

    T CreateElement()
    {
        if (example.Alive() is not { } pattern) throw new InvalidOperationException($"The pool of {typeof(T).Name} has no example");
        var element = pattern.Clone(parent);
        element.SetPool(this);
        return element;
    }

    static List<T> WithoutDestroyed(List<T> elements)
    {
        elements.RemoveAll(static e => e.IsDestroyed);
        return elements;
    }
}
