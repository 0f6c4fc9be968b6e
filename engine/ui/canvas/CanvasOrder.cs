namespace Engine;

/// <summary>
/// The graphics on canvases that share a space, in the order of drawing: that of the tree, unless a canvas has an order of its own.
/// </summary>
sealed class CanvasOrder(CanvasPainter painter)
{
    readonly List<RectMask> rectMasks = [];
    List<BatchEntry> entries = [], previous = [];
    bool isSorted;

    /// <summary>What counts for the part of the tree that the walk has reached.</summary>
    readonly record struct Place(CanvasGroup? Group, RectMask? RectMask, int Depth, int Order);

    public List<BatchEntry> Entries => entries;

    /// <summary>The rectangular masks. One that others hang in comes before them.</summary>
    public List<RectMask> RectMasks => rectMasks;

    public void Begin()
    {
        (entries, previous) = (previous, entries);
        foreach (var entry in previous) entry.place = -1;
        rectMasks.Clear();
        isSorted = true;
    }

    public void Add(Canvas canvas) => Walk(canvas.Object, new(null, null, 0, canvas.SortingOrder));

    public void End()
    {
        foreach (var entry in previous)
            if (entry.place < 0) entry.batch = null;   // another graphic may take its place in the mesh before it comes back
        previous.Clear();
        if (!isSorted) entries.Sort(static (a, b) => a.order != b.order ? a.order.CompareTo(b.order) : a.place.CompareTo(b.place));
    }

    void Walk(SceneObject at, Place place)
    {
        if (!at.ActiveInScene) return;
        CanvasItem? mask = null;
        if (at.Transform is RectTransform rect)
        {
            if (rect.canvas is { IsRunning: false, IsDestroyed: false }) return;
            if (rect.canvas is { OverridesSorting: true, IsRunning: true } canvas) place = new(place.Group, null, 0, canvas.SortingOrder);
            if (rect.canvasGroup is { } group)
            {
                (group.painter, group.above) = (painter, place.Group);
                place = place with { Group = group };
            }
            if (rect.graphic is { } graphic)
            {
                var item = graphic.item;
                (item.painter, item.group) = (painter, place.Group);
                (item.rectMask, item.StencilDepth) = graphic.Maskable ? (place.RectMask, place.Depth) : (null, 0);
                if (rect.mask is not null)
                {
                    mask = item;
                    place = place with { Depth = item.StencilDepth + 1 };
                    Add(item.MaskMark, place.Order);
                }
                Add(item.Picture, place.Order);
            }
            if (rect.rectMask is { } rectMask)
            {
                (rectMask.painter, rectMask.above) = (painter, place.RectMask);
                rectMasks.Add(rectMask);
                place = place with { RectMask = rectMask };
            }
        }
        var children = at.Children;
        for (var i = 0; i < children.Count; i++) Walk(children[i], place);
        if (mask is not null) Add(mask.MaskEnd, place.Order);
    }

    void Add(BatchEntry entry, int order)
    {
        if (entries.Count > 0 && entries[^1].order > order) isSorted = false;
        (entry.order, entry.place) = (order, entries.Count);
        entries.Add(entry);
    }

    /// <summary>The topmost graphic that the pointer hits at a point of the screen.</summary>
    public Graphic? HitTest(Vector2 point)
    {
        for (var i = entries.Count - 1; i >= 0; i--)
            if (entries[i] is { Kind: DrawingKind.Picture, Item.Graphic: { CatchesPointer: true, IsRunning: true } graphic }
                && graphic.RectTransform.ContainsScreenPoint(point) && IsReached(graphic, point)) return graphic;
        return null;
    }

    /// <summary>Whether no group and no mask on the way up keeps the pointer off.</summary>
    static bool IsReached(Graphic graphic, Vector2 point)
    {
        var isCut = true;
        for (var at = graphic.Object; at is not null; at = at.Parent)
        {
            if (at.Transform is not RectTransform rect) continue;
            if (rect.canvasGroup is { BlocksPointer: false }) return false;
            if (isCut && rect.mask is { } mask && !mask.IsRaycastLocationValid(point)) return false;
            if (isCut && rect != graphic.RectTransform && rect.rectMask is not null && !rect.ContainsScreenPoint(point)) return false;
            if (!graphic.Maskable || rect.canvas is { OverridesSorting: true, IsRunning: true }) isCut = false;
        }
        return true;
    }
}
