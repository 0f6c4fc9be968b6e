using System.Runtime.InteropServices;

namespace Engine;

/// <summary>All running renderers, in the order they came.</summary>
static class Renderers
{
    static readonly List<Renderer?> all = [];
    static int holes;

    public static void Add(Renderer renderer)
    {
        if (all.Count == all.Capacity && holes > all.Count / 2) Compact();    // a game that draws no pictures never asks for All
        renderer.slot = all.Count;
        all.Add(renderer);
    }

    public static void Remove(Renderer renderer)
    {
        all[renderer.slot] = null;
        holes++;
    }

    public static ReadOnlySpan<Renderer?> All
    {
        get
        {
            if (holes > 0) Compact();
            return CollectionsMarshal.AsSpan(all);
        }
    }

    static void Compact()
    {
        var kept = 0;
        for (var i = 0; i < all.Count; i++)
        {
            if (all[i] is not { } renderer) continue;
            renderer.slot = kept;
            all[kept++] = renderer;
        }
        all.RemoveRange(kept, all.Count - kept);
        holes = 0;
    }
}
