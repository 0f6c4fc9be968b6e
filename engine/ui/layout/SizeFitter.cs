/*
 * Sets a rectangle's length from the wishes on its own object; Layout.Arrange calls this per axis,
 * before groups there place children in that length.
 */
namespace Engine;

/// <summary>Makes a rectangle as large as its text or its group wants to be.</summary>
public sealed class SizeFitter : LayoutComponent
{
    [Cloned] bool fitsWidth = true, fitsHeight = true;

    public bool FitsWidth
    {
        get => fitsWidth;
        set => Write(ref fitsWidth, value);
    }

    public bool FitsHeight
    {
        get => fitsHeight;
        set => Write(ref fitsHeight, value);
    }

    RectTransform RectTransform => (RectTransform)Transform;

    internal void Fit(int axis)
    {
        if (axis == 0 ? !fitsWidth : !fitsHeight) return;
        var wish = Layout.WishOf(RectTransform, axis);
        // Without wishes both are -1 and the size stays; Min 50 with Preferred 30 gives 50.
        var length = Math.Max(wish.Min, wish.Preferred);
        if (length >= 0) RectTransform.SetLength(axis, length);
    }

    private protected override void OnEntered()
    {
        // Must precede Mark, which skips a topmost rectangle with neither group nor fitter.
        RectTransform.sizeFitter = this;
        Layout.Mark(RectTransform);
    }

    private protected override void OnLeft()
    {
        // Leaves the field alone if another fitter has since taken it.
        if (RectTransform.sizeFitter == this) RectTransform.sizeFitter = null;
    }
}
