namespace Engine;

/// <summary>Puts the children of its object in order: those that are on and not left out by a <see cref="LayoutElement"/>.</summary>
public abstract class LayoutGroup : LayoutComponent, ILayoutElement
{
    [Cloned] Border padding;
    [Cloned] Vector2 alignment = new(0, 1);

    /// <summary>Room kept free inside the edges.</summary>
    public Border Padding
    {
        get => padding;
        set => Write(ref padding, value);
    }

    /// <summary>Where the children stand in the room they don't fill: (0, 1) at the upper left, (0.5, 0.5) in the middle.</summary>
    public Vector2 Alignment
    {
        get => alignment;
        set => Write(ref alignment, value);
    }

    public RectTransform RectTransform => (RectTransform)Transform;

    public abstract LayoutWish Wish(int axis);

    /// <summary>Sizes and places the children along one axis, and what hangs below them.</summary>
    internal abstract void Arrange(int axis);

    /// <summary>Arranges the children before this returns.</summary>
    public void Rebuild() => Layout.Rebuild(RectTransform);

    private protected override void OnEntered()
    {
        RectTransform.layoutGroup = this;
        Layout.Mark(RectTransform);
    }

    private protected override void OnLeft()
    {
        if (RectTransform.layoutGroup != this) return;
        Layout.Mark(RectTransform);   // tells the groups above, whose wishes from here change
        RectTransform.layoutGroup = null;
    }

    private protected float PaddingOf(int axis) => axis == 0 ? padding.Left + padding.Right : padding.Bottom + padding.Top;

    /// <summary>The length along an axis that the padding leaves for the children.</summary>
    private protected float RoomOf(int axis) => RectTransform.Size[axis] - PaddingOf(axis);

    /// <summary>How far from the leading edge (left, top) children of a total length begin.</summary>
    private protected float StartOf(int axis, float length)
    {
        var free = RoomOf(axis) - length;
        return axis == 0 ? padding.Left + free * alignment.X : padding.Top + free * (1 - alignment.Y);
    }

    private protected void FindChildren(List<RectTransform> found)
    {
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is { Active: true, Transform: RectTransform rect } child
                && child.Get<LayoutElement>() is not { Enabled: true, IsIgnored: true })
                found.Add(rect);
    }
}
