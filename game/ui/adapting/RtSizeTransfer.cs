namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Keeps its rectangle as wide or high as the one around it. Unlike one that hangs by all corners, it can still slide by its pivot.
/// </summary>
public sealed class RtSizeTransfer : Component
{
    public bool horizontal, vertical;

    protected override void OnEnable() => ApplyParentSize();

    protected override void OnRectChanged() => ApplyParentSize();

    void ApplyParentSize()
    {
        if (Object.Parent?.Transform is not RectTransform parent) return;
        var place = (RectTransform)Transform;
        place.AnchorMax = new(horizontal ? place.AnchorMin.X : place.AnchorMax.X, vertical ? place.AnchorMin.Y : place.AnchorMax.Y);
        if (horizontal) place.SetWidth(parent.Size.X);
        if (vertical) place.SetHeight(parent.Size.Y);
    }
}
