namespace Engine;

/// <summary>A rectangle that hangs on its parent's: the anchors are fractions of it, the offsets are units from them.</summary>
public sealed class RectTransform : Transform
{
    /// <summary>
    /// Those whose components have yet to hear of a new size. Workers build trees too, so each thread has its own.
    /// </summary>
    [ThreadStatic] static Queue<RectTransform>? resized;

    [Cloned] Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchoredPosition, sizeDelta = new(100);
    [Cloned] Vector2 builtPivot = new(0.5f);
    Vector2 size = new(100), toldSize = new(100);
    Rect derivedFrom;   // the rectangle as the children know it

    // The interface components on the same object, so that the walks of every frame need no search
    internal Graphic? graphic;
    internal Canvas? canvas;
    internal CanvasGroup? canvasGroup;
    internal Mask? mask;
    internal RectMask? rectMask;
    internal LayoutGroup? layoutGroup;
    internal SizeFitter? sizeFitter;
    internal bool layoutMarked;

    /// <summary>
    /// Hangs with one of its points on the same point of the parent: (0, 1) for the upper left corners, (0.5, 0.5) for the middles.
    /// </summary>
    public static RectTransform At(Vector2 point, Vector2 size, Vector2 offset = default) =>
        new() { AnchorMin = point, AnchorMax = point, Pivot = point, SizeDelta = size, AnchoredPosition = offset };

    /// <summary>Lower left anchor, 0 to 1 of the parent.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Write(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Write(ref anchorMax, value);
    }

    /// <summary>
    /// The point of the rectangle that stands at <see cref="AnchoredPosition"/>. Setting it moves the picture and lays out nothing.
    /// </summary>
    /// <remarks>
    /// Layout groups go on placing the rectangle by the pivot it was built with, before it came into a scene. So what
    /// slides by its pivot inside a group keeps its shift, however often the group is laid out meanwhile.
    /// </remarks>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            if (Object?.Scene is null) builtPivot = value;
            Write(ref pivot, value);
        }
    }

    /// <summary>The way from the point between the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set => Write(ref anchoredPosition, value);
    }

    /// <summary>How much larger the rectangle is than the span of its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Write(ref sizeDelta, value);
    }

    /// <summary>The way from the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set
        {
            var change = value - OffsetMin;
            sizeDelta -= change;
            anchoredPosition += change * (Vector2.One - pivot);
            Refresh();
        }
    }

    /// <summary>The way from the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            var change = value - OffsetMax;
            sizeDelta += change;
            anchoredPosition += change * pivot;
            Refresh();
        }
    }

    /// <summary>The rectangle in its own space, around the pivot.</summary>
    public Rect Rect => new(-pivot * size, size);

    public Vector2 Size => size;

    /// <summary>Sets the size and leaves the anchors where they are.</summary>
    public void SetSize(Vector2 wanted) => SizeDelta = wanted - ParentSize * (anchorMax - anchorMin);

    public void SetWidth(float width) => SetSize(new(width, size.Y));

    public void SetHeight(float height) => SetSize(new(size.X, height));

    /// <summary>Anchors at the parent's corners, with equal distance to all its edges.</summary>
    public RectTransform Fill(float inset = 0)
    {
        (anchorMin, anchorMax) = (Vector2.Zero, Vector2.One);
        anchoredPosition = (pivot - new Vector2(0.5f)) * -2 * inset;
        sizeDelta = new(-2 * inset);
        Refresh();
        return this;
    }

    public override Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            anchoredPosition = value.XY() - AnchorPoint;
            localPosition = value;
            MarkMoved();
        }
    }

    /// <summary>Lower left, upper left, upper right and lower right corner in the world.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var rect = Rect;
        corners[0] = TransformPoint(new(rect.PointAt(new(0, 0)), 0));
        corners[1] = TransformPoint(new(rect.PointAt(new(0, 1)), 0));
        corners[2] = TransformPoint(new(rect.PointAt(new(1, 1)), 0));
        corners[3] = TransformPoint(new(rect.PointAt(new(1, 0)), 0));
    }

    /// <summary>Takes a point of the screen into the own space. On overlay canvases the screen's pixels are the world's units.</summary>
    /// <remarks>Only x and y count, since things are often scaled to nothing in z.</remarks>
    public Vector2 ScreenToLocal(Vector2 screenPoint)
    {
        var m = WorldMatrix;
        var (x, y) = (screenPoint.X - m.M41, screenPoint.Y - m.M42);
        return IsFlat ? Vector2.Zero : new Vector2(x * m.M22 - y * m.M21, y * m.M11 - x * m.M12) / SpannedArea;
    }

    /// <summary>Whether a point of the screen lies in the rectangle, however turned or scaled it is.</summary>
    public bool ContainsScreenPoint(Vector2 screenPoint) => !IsFlat && Rect.Contains(ScreenToLocal(screenPoint));

    /// <summary>
    /// Whether the rectangle is seen from the edge or scaled to nothing, so that no point of the screen leads back to it.
    /// </summary>
    bool IsFlat => SpannedArea == 0;

    /// <summary>The area that one square unit covers on the screen; below zero where it is mirrored.</summary>
    float SpannedArea
    {
        get
        {
            var m = WorldMatrix;
            return m.M11 * m.M22 - m.M12 * m.M21;
        }
    }

    Rect ParentRect => Object?.Parent?.Transform is RectTransform parent ? parent.Rect : default;

    Vector2 ParentSize => ParentRect.Size;

    /// <summary>Where the pivot stands in the parent's space when <see cref="AnchoredPosition"/> is zero.</summary>
    Vector2 AnchorPoint => ParentRect.PointAt(anchorMin + (anchorMax - anchorMin) * pivot);

    /// <summary>Puts the rectangle where a layout wants it, on one axis, measured from the parent's upper left corner.</summary>
    internal void Place(int axis, float from, float length)
    {
        var (anchor, position) = axis == 0 ? (0f, from + length * builtPivot.X) : (1f, -from - length * (1 - builtPivot.Y));
        anchorMin[axis] = anchorMax[axis] = anchor;
        anchoredPosition[axis] = position;
        sizeDelta[axis] = length;
        Update(byLayout: true);
    }

    /// <summary>Gives the rectangle the length that a layout wants and leaves its anchors where they are.</summary>
    internal void SetLength(int axis, float length)
    {
        sizeDelta[axis] = length - ParentSize[axis] * (anchorMax[axis] - anchorMin[axis]);
        Update(byLayout: true);
    }

    private protected override void OnEntered()
    {
        base.OnEntered();
        Canvases.MarkOrderDirty();
        MarkParentLayout();
    }

    private protected override void OnLeft()
    {
        base.OnLeft();
        Canvases.MarkOrderDirty();
        MarkParentLayout();
        Pointers.Forget(Object);
    }

    internal override void ParentChanged()
    {
        Refresh();
        Canvases.MarkOrderDirty();
        base.ParentChanged();
    }

    internal override void ChildOrderChanged()
    {
        Canvases.MarkOrderDirty();
        if (layoutGroup is not null) Layout.Mark(this);
        base.ChildOrderChanged();
    }

    internal override void AfterCopy()
    {
        Refresh();
        base.AfterCopy();
    }

    void MarkParentLayout()
    {
        if (Parent is RectTransform { layoutGroup: not null } parent) Layout.Mark(parent);
    }

    void Write(ref Vector2 field, Vector2 value)
    {
        if (field.Equals(value)) return;
        field = value;
        Refresh();
    }

    void Refresh()
    {
        Update(byLayout: false);
        TellResized();
    }

    /// <summary>Derives size and place from the parent's rectangle, and goes on below if something changed.</summary>
    void Update(bool byLayout)
    {
        size = ParentSize * (anchorMax - anchorMin) + sizeDelta;
        localPosition = new(AnchorPoint + anchoredPosition, localPosition.Z);
        MarkMoved();
        if (Object is null) toldSize = size;
        if (Object is null || derivedFrom == Rect) return;
        var before = derivedFrom.Size;
        derivedFrom = Rect;
        graphic?.MarkVerticesDirty();
        if (!before.Near(size))
        {
            (resized ??= new()).Enqueue(this);
            if (!byLayout) Layout.MarkResized(this);
        }
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is RectTransform child) child.Update(byLayout: false);
    }

    /// <summary>Tells the components once all sizes are final: while a layout runs, that is at its end.</summary>
    internal static void TellResized()
    {
        if (Layout.IsRunning || resized is not { } waiting) return;
        while (waiting.TryDequeue(out var rect))
        {
            if (rect.toldSize.Near(rect.size) || rect.IsDestroyed) continue;
            rect.toldSize = rect.size;
            var components = rect.Object.Components;
            for (var i = 0; i < components.Count; i++) components[i].CallRectChanged();
        }
    }
}
