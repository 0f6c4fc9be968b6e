namespace Engine;

/// <summary>Keeps the drawing of canvases that share a space: those over the screen together, one in the world alone.</summary>
/// <remarks>
/// Graphics are drawn in the order of the tree. One may join an earlier batch of its material if nothing that it touches
/// was drawn in between, so a menu of many like buttons takes a handful of calls. Masks need no rule of their own here:
/// what they cut touches their shape, and so stays between their mark and its end.
/// </remarks>
sealed class CanvasPainter
{
    /// <summary>Batches searched for a place to join. More would find little and cost time in large screens.</summary>
    const int MostSearched = 16;

    /// <summary>Rounds a frame for graphics that mark each other while they are filled, as when a full glyph sheet grows.</summary>
    const int MostRounds = 4;

    static readonly DrawList black = new DrawList().Clear(Colour.Black);

    readonly DrawList list = new();
    readonly List<RectMask> rectMasks = [];
    readonly List<Batch> batches = [];
    List<BatchEntry> entries = [], previous = [];
    int batchCount;
    bool isChanged, isSorted, isRecorded, wasSeen;
    Vector2 recordedSize;

    /// <summary>Where the walk through the tree is.</summary>
    readonly record struct Place(CanvasGroup? Group, RectMask? RectMask, int Depth, int Order);

    /// <summary>The canvas in whose own space everything is written; none for those over the screen.</summary>
    public Canvas? Space { get; init; }

    public List<BatchEntry> Entries => entries;

    public ReadOnlySpan<Batch> Batches => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(batches)[..batchCount];

    public void MarkChanged() => isChanged = true;

    /// <summary>Begins a new walk through the trees of canvases.</summary>
    public void BeginOrder()
    {
        (entries, previous) = (previous, entries);
        foreach (var entry in previous) entry.place = -1;
        rectMasks.Clear();
        isSorted = true;
        isChanged = true;
    }

    public void Add(Canvas canvas) => Walk(canvas.Object, new(null, null, 0, canvas.SortingOrder));

    public void EndOrder()
    {
        foreach (var entry in previous)
            if (entry.place < 0) entry.batch = null;   // its place in the mesh may be taken before it comes back
        previous.Clear();
        if (!isSorted) entries.Sort(static (a, b) => a.order != b.order ? a.order.CompareTo(b.order) : a.place.CompareTo(b.place));
    }

    void Walk(SceneObject at, Place place)
    {
        if (!at.ActiveInScene) return;
        CanvasItem? masking = null;
        if (at.Transform is RectTransform rect)
        {
            if (rect.canvas is { IsRunning: false, IsDestroyed: false }) return;
            if (rect.canvas is { OverridesSorting: true, IsRunning: true } canvas) place = new(place.Group, null, 0, canvas.SortingOrder);
            if (rect.canvasGroup is { } group)
            {
                (group.painter, group.above) = (this, place.Group);
                place = place with { Group = group };
            }
            if (rect.graphic is { } graphic)
            {
                var item = graphic.item;
                (item.painter, item.group) = (this, place.Group);
                (item.rectMask, item.StencilDepth) = graphic.Maskable ? (place.RectMask, place.Depth) : (null, 0);
                Add(item.drawing, place.Order);
                if (rect.mask is not null)
                {
                    masking = item;
                    place = place with { Depth = item.StencilDepth + 1 };
                }
            }
            if (rect.rectMask is { } rectMask)
            {
                (rectMask.painter, rectMask.above) = (this, place.RectMask);
                rectMasks.Add(rectMask);
                place = place with { RectMask = rectMask };
            }
        }
        var children = at.Children;
        for (var i = 0; i < children.Count; i++) Walk(children[i], place);
        if (masking is not null) Add(masking.ending, place.Order);
    }

    void Add(BatchEntry entry, int order)
    {
        if (entries.Count > 0 && entries[^1].order > order) isSorted = false;
        (entry.order, entry.place) = (order, entries.Count);
        entries.Add(entry);
    }

    /// <summary>Fills and places what changed since the last time. Costs nothing when nothing did.</summary>
    public void Refresh()
    {
        if (!isChanged) return;
        Matrix4x4? toCanvas = Space?.Transform.InverseMatrix;
        for (var round = 0; round < MostRounds && isChanged; round++)
        {
            isChanged = false;
            foreach (var rectMask in rectMasks) rectMask.Refresh();
            foreach (var entry in entries)
            {
                if (entry.IsEnding) continue;
                try { entry.Item.Refresh(toCanvas); }
                catch (Exception e) { Log.Exception(e, entry.Item.Graphic); }
            }
        }
        var countBefore = batchCount;
        batchCount = 0;
        foreach (var entry in entries) Sort(entry);
        foreach (var batch in Batches) batch.Write();
        isRecorded &= batchCount == countBefore;
    }

    /// <summary>Finds the batch for a drawing, or leaves it out where it can't be seen.</summary>
    void Sort(BatchEntry entry)
    {
        var item = entry.Item;
        if (!item.IsVisible || !IsInside(item, out var cut))
        {
            entry.batch = null;
            return;
        }
        BatchFor(item.Reach, entry.Material, entry.Texture, cut).Add(entry);
    }

    /// <param name="cut">Set only where a mask really cuts the picture, so that the rest can go together.</param>
    bool IsInside(CanvasItem item, out Rect? cut)
    {
        cut = null;
        if (Space is not null) return true;
        if (!item.Reach.Overlaps(new(Vector2.Zero, Screen.Size))) return false;
        if (item.rectMask is not { Area: var area }) return true;
        if (!item.Reach.Overlaps(area)) return false;
        if (!item.Reach.Overlap(area).Equals(item.Reach)) cut = area;
        return true;
    }

    Batch BatchFor(Rect reach, Material material, Texture texture, Rect? cut)
    {
        for (var i = batchCount - 1; i >= Math.Max(0, batchCount - MostSearched); i--)
        {
            if (batches[i].Matches(material, texture, cut)) return batches[i];
            if (batches[i].Touches(reach)) break;
        }
        if (batchCount == batches.Count) batches.Add(new());
        var batch = batches[batchCount++];
        if (batch.Begin(material, texture, cut)) isRecorded = false;
        return batch;
    }

    /// <summary>The topmost graphic that the pointer hits at a point of the screen.</summary>
    public Graphic? HitTest(Vector2 point)
    {
        for (var i = entries.Count - 1; i >= 0; i--)
            if (!entries[i].IsEnding && entries[i].Item.Graphic is { CatchesPointer: true, IsRunning: true } graphic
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

    /// <summary>Draws the canvases over whatever the screen shows.</summary>
    public void DrawOverScreen(bool overNothing)
    {
        if (overNothing && (batchCount > 0 || wasSeen)) black.Execute();
        wasSeen = batchCount > 0;
        foreach (var batch in Batches) batch.UpdateMaterial();
        if (!isRecorded || !recordedSize.Equals(Screen.Size)) Record();
        if (batchCount > 0) list.Execute();
    }

    void Record()
    {
        const float depth = 100_000;   // nothing is cut off because it stands before or behind the canvas
        (isRecorded, recordedSize) = (true, Screen.Size);
        list.Reset();
        list.SetTarget(null).Clear(null).SetProjection(Matrix4x4.Identity, Maths.Orthographic(new(Vector2.Zero, Screen.Size), -depth, depth));
        Rect? cut = null;
        foreach (var batch in Batches)
        {
            if (batch.Cut != cut) list.SetScissor(cut = batch.Cut);
            list.Draw(batch.Mesh, Matrix4x4.Identity, batch.Material, batch.Properties);
        }
    }
}
