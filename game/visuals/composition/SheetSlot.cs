/*
 * Pairs a sheet with a rectangle on it, and reads edges, corners, size and area straight from that
 * rectangle, storing none of them.
 */
namespace SpriteComposing;

/// <summary>A place on a sheet of sprites.</summary>
public readonly record struct SheetSlot(Sheet sheet, Rect rect)
{
    public float xMin => rect.Min.X;
    public float yMin => rect.Min.Y;
    public float xMax => rect.Max.X;
    public float yMax => rect.Max.Y;
    public float width => rect.Width;
    public float height => rect.Height;
    public Vector2 min => rect.Min;
    public Vector2 max => rect.Max;
    public float area => rect.Area();
}
