namespace Engine;

/// <summary>Keeps the drawing of canvases that share a space: those over the screen together, one in the world alone.</summary>
/// <remarks>
/// A graphic may join an earlier batch of its material if nothing that it touches was drawn in between, so a menu of many
/// like buttons takes a handful of calls. Masks need no rule of their own here: what they cut touches their shape, and so
/// stays between their mark and its end.
/// </remarks>
sealed class CanvasPainter
{
    /// <summary>How many batches are searched for one to join. Searching more would find little and cost time in large screens.</summary>
    const int MostSearched = 16;

    /// <summary>How often graphics are filled anew in a frame, when they mark each other while they are filled.</summary>
    const int MostRounds = 4;

    static readonly DrawList black = new DrawList().Clear(Colour.Black);

    readonly DrawList list = new();
    readonly List<Batch> batches = [];
    int batchCount;
    bool isChanged, isRecorded, wasSeen;
    Vector2 recordedSize;

    public CanvasPainter() => Order = new(this);

    /// <summary>The canvas in whose own space all vertices are written; null for the canvases over the screen.</summary>
    public Canvas? Space { get; init; }

    public CanvasOrder Order { get; }

    /// <summary>Whether the canvases hide everything that cameras draw.</summary>
    public bool HidesWorld { get; private set; }

    public ReadOnlySpan<Batch> Batches => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(batches)[..batchCount];

    public void MarkChanged() => isChanged = true;

    /// <summary>Fills and places the graphics that changed since the last time. Costs nothing if none did.</summary>
    public void Refresh()
    {
        if (!isChanged) return;
        Matrix4x4? toCanvas = Space?.Transform.InverseMatrix;
        for (var round = 0; round < MostRounds && isChanged; round++)
        {
            isChanged = false;
            foreach (var rectMask in Order.RectMasks) rectMask.Refresh();
            foreach (var entry in Order.Entries)
                if (entry.Kind == DrawingKind.Picture) entry.Item.Refresh(toCanvas);
        }
        var countBefore = batchCount;
        batchCount = 0;
        var entries = Order.Entries;
        var ground = Space is null ? entries.FindLastIndex(static entry => entry.HidesScreen) : -1;
        HidesWorld = ground >= 0;
        for (var i = 0; i < entries.Count; i++)
            if (i < ground) entries[i].batch = null;
            else Place(entries[i]);
        foreach (var batch in Batches) batch.Write();
        for (var i = batchCount; i < countBefore; i++) batches[i].Rest();
        isRecorded &= batchCount == countBefore;
    }

    /// <summary>Puts a graphic's drawing into a batch, or leaves it out where it can't be seen.</summary>
    void Place(BatchEntry entry)
    {
        if (entry.IsVisible && IsInside(entry.Item, out var cut)) BatchFor(entry.Item.Reach, entry.Material, entry.Texture, cut).Add(entry);
        else entry.batch = null;
    }

    /// <param name="cut">The mask's rectangle. Set only where it really cuts the picture, so that all others can go together.</param>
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

    /// <summary>Draws the canvases over the picture on the screen.</summary>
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
        const float depth = 100_000;   // so deep that no graphic is cut off because it stands before or behind the canvas
        (isRecorded, recordedSize) = (true, Screen.Size);
        list.Reset();
        list.SetTarget(null).SetProjection(Matrix4x4.Identity, Maths.Orthographic(new(Vector2.Zero, Screen.Size), -depth, depth));
        list.Clear(null);   // removes the marks that the world left in the stencil buffer
        Rect? cut = null;
        foreach (var batch in Batches)
        {
            if (batch.Cut != cut) list.SetScissor(cut = batch.Cut);
            list.Draw(batch.Mesh, Matrix4x4.Identity, batch.Material, batch.Properties);
        }
    }
}
