namespace Engine;

/// <summary>The running colliders, as queries and bodies find them.</summary>
static class Colliders
{
    /// <summary>The colliders where each was when it was last looked at, and those that have moved since.</summary>
    public static readonly BoxTree<Collider> tree = new();
    public static readonly List<Collider> moved = [];

    /// <summary>The tree with everything where it is now.</summary>
    public static BoxTree<Collider> Now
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
}
