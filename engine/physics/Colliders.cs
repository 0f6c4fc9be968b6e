namespace Engine;

/// <summary>The running colliders, as queries and bodies find them.</summary>
static class Colliders
{
    static readonly BoxTree<Collider> tree = new();
    static readonly List<Collider> moved = [];

    /// <returns>Its place, by which it leaves again.</returns>
    public static int Enter(Collider collider, Box bounds) => tree.Add(bounds, collider);

    public static void Move(int place, Box bounds) => tree.Move(place, bounds);

    public static void Leave(int place) => tree.Remove(place);

    /// <summary>Notes a collider that has to be looked at again before the next question.</summary>
    public static void Moved(Collider collider) => moved.Add(collider);

    /// <summary>The tree with everything where it is now.</summary>
    public static BoxTree<Collider> Tree
    {
        get
        {
            Refresh();
            return tree;
        }
    }

    public static void Refresh()
    {
        foreach (var collider in moved)
            if (collider.IsRunning) collider.Refresh();
        moved.Clear();
    }

    public static void Reset() => moved.Clear();
}
