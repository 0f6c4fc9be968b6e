namespace Engine;

/// <summary>Arranges what stands in layout groups: what was marked, once a frame before drawing, or a part of the tree at once.</summary>
/// <remarks>
/// Groups that hang together are arranged from the topmost down, first all widths, then all heights. Components hear of
/// their new sizes when everything stands; what they change then is arranged in a further round.
/// </remarks>
public static class Layout
{
    /// <summary>How often a frame arranges its groups. Things that go on pushing each other around wait for the next frame.</summary>
    const int MostRounds = 8;

    static List<RectTransform> marked = [], arranging = [];
    static bool isInRound;

    /// <summary>Whether this thread arranges groups. Others may build trees meanwhile.</summary>
    [field: ThreadStatic] internal static bool IsRunning { get; private set; }

    /// <summary>Before the next drawing, arranges the groups that this rectangle takes part in.</summary>
    public static void Mark(RectTransform rect)
    {
        var top = rect;
        while (top.Parent is RectTransform { layoutGroup: not null } above) top = above;
        if (top.layoutMarked || (top.layoutGroup is null && top.sizeFitter is null)) return;
        top.layoutMarked = true;
        marked.Add(top);
    }

    /// <summary>
    /// Arranges a group with all groups that hang below it. Sizes and places are final when this returns, also on objects that are off.
    /// </summary>
    public static void Rebuild(RectTransform rect)
    {
        rect.layoutMarked = false;
        IsRunning = true;
        try
        {
            Arrange(rect, 0);
            Arrange(rect, 1);
        }
        finally { IsRunning = false; }
        RectTransform.TellResized();
    }

    /// <summary>Arranges what was marked.</summary>
    internal static void Run()
    {
        if (isInRound) return;   // a component asked that just hears of its new size: its turn comes in the next round
        isInRound = true;
        for (var round = 0; round < MostRounds && marked.Count > 0; round++)
        {
            (marked, arranging) = (arranging, marked);
            foreach (var rect in arranging)
            {
                if (!rect.layoutMarked) continue;
                if (rect.Object.ActiveInScene) TryRebuild(rect);
                else rect.layoutMarked = false;
            }
            arranging.Clear();
        }
        isInRound = false;
    }

    static void TryRebuild(RectTransform rect)
    {
        try { Rebuild(rect); }
        catch (Exception e) { Log.Exception(e, rect); }
    }

    /// <summary>Notes that a rectangle changed its size, but not through the group it stands in.</summary>
    internal static void MarkResized(RectTransform rect)
    {
        // While a layout runs, the group above is being arranged and comes to this rectangle by itself.
        if (!IsRunning || rect.Parent is not RectTransform { layoutGroup: not null }) Mark(rect);
    }

    internal static void Arrange(RectTransform rect, int axis)
    {
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is SizeFitter { Enabled: true } fitter) fitter.Fit(axis);
        for (var i = 0; i < components.Count; i++)
            if (components[i] is LayoutGroup { Enabled: true } group) group.Arrange(axis);
    }

    /// <summary>The wishes of all components of an object together; those set by hand go first.</summary>
    internal static LayoutWish WishOf(RectTransform rect, int axis)
    {
        var (wish, byHand) = (LayoutWish.None, LayoutWish.None);
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !components[i].Enabled) continue;
            if (element is LayoutElement) byHand = element.Wish(axis);
            else wish = wish.Or(element.Wish(axis));
        }
        return new(
            byHand.Min >= 0 ? byHand.Min : wish.Min,
            byHand.Preferred >= 0 ? byHand.Preferred : wish.Preferred,
            byHand.Flexible >= 0 ? byHand.Flexible : wish.Flexible);
    }
}
