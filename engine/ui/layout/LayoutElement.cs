namespace Engine;

/// <summary>Wishes set by hand. They go before those of a picture, text or group on the same object.</summary>
public sealed class LayoutElement : LayoutComponent, ILayoutElement
{
    [Cloned] Vector2 minSize = new(-1), preferredSize = new(-1), flexibleSize = new(-1);
    [Cloned] bool isIgnored;

    /// <summary>The least size. An axis below zero leaves it to the other components; the same goes for the sizes that follow.</summary>
    public Vector2 MinSize
    {
        get => minSize;
        set => Write(ref minSize, value);
    }

    public Vector2 PreferredSize
    {
        get => preferredSize;
        set => Write(ref preferredSize, value);
    }

    public Vector2 FlexibleSize
    {
        get => flexibleSize;
        set => Write(ref flexibleSize, value);
    }

    /// <summary>Whether the group above leaves the object where it is and keeps no room for it.</summary>
    public bool IsIgnored
    {
        get => isIgnored;
        set => Write(ref isIgnored, value);
    }

    public LayoutWish Wish(int axis) => new(minSize[axis], preferredSize[axis], flexibleSize[axis]);

    private protected override void OnEntered() => MarkLayout();

    private protected override void OnLeft() => MarkLayout();
}
