namespace Engine;

/// <summary>
/// Cuts what hangs below it to its rectangle, such as the rows of a list. Quicker than a
/// <see cref="Mask"/>, but always upright, and only on canvases over the screen.
/// </summary>
public sealed class RectMask : Component
{
    readonly Action markChanged;

    public RectMask() => markChanged = MarkChanged;

    public RectTransform RectTransform => (RectTransform)Transform;

    internal CanvasPainter? painter;

    /// <summary>The mask above that cuts this one.</summary>
    internal RectMask? above;

    /// <summary>The part of the screen that the mask lets through, in pixels.</summary>
    internal Rect Area { get; private set; }

    internal void Refresh()
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        RectTransform.GetWorldCorners(corners);
        var box = Box.Around(corners);
        var (min, max) = (box.Min.XY(), box.Max.XY());
        var area = Rect.Between(new(MathF.Round(min.X), MathF.Round(min.Y)), new(MathF.Round(max.X), MathF.Round(max.Y)));
        Area = above is null ? area : area.Overlap(above.Area);
    }

    private protected override void OnEntered()
    {
        RectTransform.rectMask = this;
        RectTransform.moved += markChanged;
        Canvases.MarkOrderDirty();
    }

    private protected override void OnLeft()
    {
        if (RectTransform.rectMask == this) RectTransform.rectMask = null;
        RectTransform.moved -= markChanged;
        Canvases.MarkOrderDirty();
    }

    void MarkChanged() => painter?.MarkChanged();
}
