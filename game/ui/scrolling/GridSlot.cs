namespace Varnhold.Skerrywar.UI.GridScrolling;

/// <summary>A place on a grid where an item can stand.</summary>
/// <param name="rt">The field that the place belongs to.</param>
/// <param name="rect">The place in the space of the grid.</param>
/// <param name="t">How far along the grid the place lies from the middle of the focus.</param>
/// <param name="inFocus">Whether the place belongs to the focus, where items are chosen.</param>
public readonly record struct GridSlot(RectTransform rt, Rect rect, float t, bool inFocus) : IComparable<GridSlot>
{
    public int CompareTo(GridSlot other) => t.CompareTo(other.t);
}
