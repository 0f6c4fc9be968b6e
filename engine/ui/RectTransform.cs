namespace Engine;

/// <summary>A rectangle that hangs on its parent's: the anchors are fractions of it, the offsets are units from them.</summary>
public sealed class RectTransform : Transform
{
    [Cloned] Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f), anchoredPosition, sizeDelta = new(100);
    Vector2 size = new(100);

    /// <summary>Lower left anchor, 0 to 1 of the parent.</summary>
    public Vector2 AnchorMin
    {
        get => anchorMin;
        set
        {
            anchorMin = value;
            Refresh();
        }
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set
        {
            anchorMax = value;
            Refresh();
        }
    }

    /// <summary>The point of the rectangle that stands at <see cref="AnchoredPosition"/>. Setting it moves the picture and lays out nothing.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set
        {
            pivot = value;
            Refresh();
        }
    }

    /// <summary>From the point between the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set
        {
            anchoredPosition = value;
            Refresh();
        }
    }

    /// <summary>How much larger the rectangle is than the span of its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            sizeDelta = value;
            Refresh();
        }
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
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

    /// <summary>From the upper right anchor to the upper right corner.</summary>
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

    Rect ParentRect => Object?.Parent?.Transform is RectTransform parent ? parent.Rect : default;

    Vector2 ParentSize => ParentRect.Size;

    /// <summary>Where the pivot stands in the parent's space when <see cref="AnchoredPosition"/> is zero.</summary>
    Vector2 AnchorPoint => ParentRect.PointAt(anchorMin + (anchorMax - anchorMin) * pivot);

    internal override void ParentChanged()
    {
        Refresh();
        base.ParentChanged();
    }

    internal override void AfterCopy()
    {
        Refresh();
        base.AfterCopy();
    }

    /// <summary>Derives size and place from the parent's rectangle, and goes on below if something changed.</summary>
    void Refresh()
    {
        var before = Rect;
        size = ParentSize * (anchorMax - anchorMin) + sizeDelta;
        localPosition = new(AnchorPoint + anchoredPosition, localPosition.Z);
        MarkMoved();
        if (Object is null || before == Rect) return;
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is RectTransform child) child.Refresh();
        if (before.Size.Near(size)) return;
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++) components[i].CallRectChanged();
    }
}
