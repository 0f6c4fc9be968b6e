namespace Engine;

/// <summary>Children one after the other, each as long as it wishes; one without a wish keeps its own size.</summary>
public abstract class LineLayout : LayoutGroup
{
    [Cloned] float spacing;
    [Cloned] bool stretchesWidth, stretchesHeight;

    public float Spacing
    {
        get => spacing;
        set => Write(ref spacing, value);
    }

    /// <summary>The children share the whole width: all of it each in a column, equal parts of what is left in a row.</summary>
    public bool StretchesWidth
    {
        get => stretchesWidth;
        set => Write(ref stretchesWidth, value);
    }

    public bool StretchesHeight
    {
        get => stretchesHeight;
        set => Write(ref stretchesHeight, value);
    }

    private protected abstract int MainAxis { get; }

    public override LayoutWish Wish(int axis)
    {
        var children = Lists<RectTransform>.Take();
        FindChildren(children);
        float min = 0, preferred = 0, flexible = 0;
        foreach (var child in children)
        {
            var asked = Layout.WishOf(child, axis);
            var wish = Settle(asked, child, axis);
            var share = Math.Max(asked.Flexible, 0);   // a child that only this group stretches asks nothing of the groups above
            (min, preferred, flexible) = axis == MainAxis
                ? (min + wish.Min, preferred + wish.Preferred, flexible + share)
                : (Math.Max(min, wish.Min), Math.Max(preferred, wish.Preferred), Math.Max(flexible, share));
        }
        var around = PaddingOf(axis) + (axis == MainAxis ? Gaps(children.Count) : 0);
        Lists<RectTransform>.Return(children);
        return new(min + around, preferred + around, flexible > 0 ? flexible : -1);
    }

    internal override void Arrange(int axis)
    {
        var children = Lists<RectTransform>.Take();
        FindChildren(children);
        if (axis == MainAxis) ArrangeAlong(axis, children);
        else ArrangeAcross(axis, children);
        foreach (var child in children) Layout.Arrange(child, axis);
        Lists<RectTransform>.Return(children);
    }

    void ArrangeAlong(int axis, List<RectTransform> children)
    {
        var wishes = Lists<LayoutWish>.Take();
        float min = 0, preferred = 0, flexible = 0;
        foreach (var child in children)
        {
            var wish = Settle(Layout.WishOf(child, axis), child, axis);
            wishes.Add(wish);
            min += wish.Min;
            preferred += wish.Preferred;
            flexible += wish.Flexible;
        }
        var free = RoomOf(axis) - Gaps(children.Count) - preferred;
        var shrink = free < 0 && preferred > min ? Math.Min(-free / (preferred - min), 1) : 0;
        var grow = free > 0 && flexible > 0 ? free / flexible : 0;
        var total = preferred - (preferred - min) * shrink + flexible * grow + Gaps(children.Count);
        var at = StartOf(axis, total);
        for (var i = 0; i < children.Count; i++)
        {
            var wish = wishes[i];
            var length = wish.Preferred - (wish.Preferred - wish.Min) * shrink + wish.Flexible * grow;
            children[i].Place(axis, at, length);
            at += length + spacing;
        }
        Lists<LayoutWish>.Return(wishes);
    }

    void ArrangeAcross(int axis, List<RectTransform> children)
    {
        var room = RoomOf(axis);
        foreach (var child in children)
        {
            var wish = Settle(Layout.WishOf(child, axis), child, axis);
            var length = wish.Flexible > 0 ? Math.Max(room, wish.Min) : Math.Clamp(room, wish.Min, wish.Preferred);
            child.Place(axis, StartOf(axis, length), length);
        }
    }

    float Gaps(int count) => Math.Max(count - 1, 0) * spacing;

    /// <summary>
    /// Fills the gaps in a child's wishes, so that none is below zero. Widths give way where room is short, so that texts break; heights
    /// don't.
    /// </summary>
    LayoutWish Settle(LayoutWish wish, RectTransform child, int axis)
    {
        var flexible = Math.Max(wish.Flexible, (axis == 0 ? stretchesWidth : stretchesHeight) ? 1 : 0);
        var preferred = wish.Preferred >= 0 ? wish.Preferred : flexible > 0 ? 0 : child.Size[axis];
        preferred = Math.Max(preferred, wish.Min);
        var min = wish.Min >= 0 ? wish.Min : axis == 0 && wish.Preferred >= 0 ? 0 : preferred;
        return new(min, preferred, flexible);
    }
}

/// <summary>Children in a row, from left to right.</summary>
public sealed class RowLayout : LineLayout
{
    private protected override int MainAxis => 0;
}

/// <summary>Children in a column, from top to bottom.</summary>
public sealed class ColumnLayout : LineLayout
{
    private protected override int MainAxis => 1;
}
