namespace Engine;

/// <summary>What interface elements are drawn on: the screen itself, or a board that stands in the world.</summary>
/// <remarks>
/// Over the screen one unit of the world is one pixel, from the lower left corner up; a
/// <see cref="CanvasScaler"/> enlarges what hangs on the canvas. Disabled, it hides all of that.
/// </remarks>
public sealed class Canvas : Component
{
    [Cloned] int sortingOrder;
    [Cloned] bool overridesSorting, inWorld;

    /// <summary>
    /// Whether the canvas stands in the scene like any other thing, in its units. Then cameras draw it, and the pointer passes it by.
    /// </summary>
    public bool InWorld
    {
        get => inWorld;
        set => Write(ref inWorld, value);
    }

    /// <summary>Canvases with a higher order are drawn later. A canvas below another has that one's order unless it overrides it.</summary>
    public int SortingOrder
    {
        get => overridesSorting || Above is not { } above ? sortingOrder : above.SortingOrder;
        set => Write(ref sortingOrder, value);
    }

    /// <summary>
    /// Whether what hangs here is drawn by the canvas's own <see cref="SortingOrder"/> and not in the order of the tree. Masks above don't
    /// cut it then.
    /// </summary>
    public bool OverridesSorting
    {
        get => overridesSorting;
        set => Write(ref overridesSorting, value);
    }

    public RectTransform RectTransform => (RectTransform)Transform;

    /// <summary>The topmost canvas over this one, or itself.</summary>
    public Canvas Root => Above?.Root ?? this;

    Canvas? Above => Object?.Parent?.GetAbove<Canvas>();

    /// <summary>Keeps its drawing while it is a root that stands in the world.</summary>
    internal CanvasPainter? Painter { get; private set; }

    /// <summary>Makes the topmost canvas over the screen as large as the screen.</summary>
    internal void FitScreen()
    {
        if (inWorld || Above is not null) return;
        var scale = Get<CanvasScaler>()?.Scale ?? 1;
        var rect = RectTransform;
        rect.LocalScale = new(scale);
        rect.SizeDelta = Screen.Size / scale;
        rect.LocalPosition = new(Screen.Size * rect.Pivot, 0);
    }

    internal void PaintInWorld()
    {
        Painter ??= new() { Space = this };
        Painter.Order.Begin();
        Painter.Order.Add(this);
        Painter.Order.End();
        Painter.MarkChanged();
        var renderer = Object.GetOrAdd<CanvasRenderer>();
        renderer.painter = Painter;
        renderer.SortingOrder = SortingOrder;
    }

    internal void PaintElsewhere()
    {
        Painter = null;
        if (Get<CanvasRenderer>() is { } renderer) renderer.painter = null;
    }

    private protected override void OnEntered()
    {
        RectTransform.canvas = this;
        Canvases.Enter(this);
        FitScreen();
    }

    private protected override void OnLeft() => Canvases.Leave(this);

    void Write<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Canvases.MarkOrderDirty();
    }
}
