namespace Varnhold.Skerrywar.UI;

/// <summary>The axis along which the corners of a <see cref="CornerImage"/> are measured.</summary>
public enum CornerAlignment { Horizontal = 0, Vertical = 1 }

/// <summary>
/// A panel framed by one picture of a corner, which is mirrored for the other three. Between the corners runs the picture's edge. On a
/// panel that is too small, the corners are cut and not squeezed.
/// </summary>
public sealed class CornerImage : SpriteGraphic
{
    /// <summary>Places on the grid of 4 × 4 vertices, counted from the lower left.</summary>
    static readonly int[]
        corners = [0, 5, 1, 0, 4, 5, 2, 6, 3, 3, 6, 7, 8, 12, 9, 9, 12, 13, 15, 11, 10, 14, 15, 10],
        sides = [4, 8, 5, 5, 8, 9, 6, 10, 7, 7, 10, 11],
        ends = [1, 5, 2, 2, 5, 6, 9, 13, 10, 10, 13, 14],
        middle = [5, 9, 6, 6, 9, 10];

    /// <summary>How far the corners reach into the rectangle, and beyond it.</summary>
    public float innerSize { get; set => Write(ref field, value); } = 10;
    public float outerSize { get; set => Write(ref field, value); } = 10;

    public CornerAlignment alignment { get; set => Write(ref field, value); }

    /// <summary>Whether the picture shows the corner at its left, or at its bottom. Otherwise it is the upper right one.</summary>
    public bool flipX { get; set => Write(ref field, value); }
    public bool flipY { get; set => Write(ref field, value); }

    /// <summary>Whether the side of the picture that lies inwards loses its border once more.</summary>
    public bool borders { get; set => Write(ref field, value); }

    /// <summary>What is drawn beside the corners.</summary>
    public bool leftAndRight { get; set => Write(ref field, value); } = true;
    public bool topAndBottom { get; set => Write(ref field, value); } = true;
    public bool center { get; set => Write(ref field, value); } = true;

    public Colour centerColor { get; set => Write(ref field, value); } = Colour.White;
    public Colour sideColor { get; set => Write(ref field, value); } = Colour.White;
    public Colour cornerColor { get; set => Write(ref field, value); } = Colour.White;

    protected override void Fill(Mesh mesh)
    {
        var rect = RectTransform.Rect;
        var (size, outer, inner) = Corner(rect.Size / 2);
        ReadOnlySpan<float> x = [rect.X - outerSize, rect.X + size.X, rect.Max.X - size.X, rect.Max.X + outerSize];
        ReadOnlySpan<float> y = [rect.Y - outerSize, rect.Y + size.Y, rect.Max.Y - size.Y, rect.Max.Y + outerSize];
        for (var i = 0; i < 16; i++)
        {
            var (column, row) = (i % 4, i / 4);
            var (atSide, atEnd) = (column is 0 or 3, row is 0 or 3);
            var colour = atSide && atEnd ? cornerColor : atSide || atEnd ? sideColor : centerColor;
            mesh.Add(new(new(x[column], y[row], 0), Vector3.UnitZ,
                new(atSide ? outer.X : inner.X, atEnd ? outer.Y : inner.Y), colour * Colour));
        }
        Join(mesh, corners);
        if (leftAndRight) Join(mesh, sides);
        if (topAndBottom) Join(mesh, ends);
        if (center) Join(mesh, middle);
    }

    static void Join(Mesh mesh, int[] places)
    {
        for (var i = 0; i < places.Length; i += 3) mesh.AddTriangle(places[i], places[i + 1], places[i + 2]);
    }

    /// <param name="room">The most that a corner can have of the rectangle.</param>
    /// <returns>How far it reaches into that, and the points of the texture at its outer and at its inner end.</returns>
    (Vector2 size, Vector2 outer, Vector2 inner) Corner(Vector2 room)
    {
        if (sprite is null) return (Vector2.Min(new(innerSize), room), Vector2.One, Vector2.Zero);
        var area = PictureOf(sprite);
        var whole = new Vector2(innerSize);
        if (area is { Width: > 0, Height: > 0 })
        {
            if (alignment == CornerAlignment.Horizontal) whole.Y *= area.Height / area.Width;
            else whole.X *= area.Width / area.Height;
        }
        var size = Vector2.Min(whole, room);
        var length = Vector2.Max(whole + new Vector2(outerSize), new(float.Epsilon));
        var shown = area.Size * (size + new Vector2(outerSize)) / length;
        var outer = new Vector2(flipX ? area.X : area.Max.X, flipY ? area.Y : area.Max.Y);
        var inner = outer + shown * new Vector2(flipX ? 1 : -1, flipY ? 1 : -1);
        return (size, sprite.UvArea.PointAt(outer / sprite.Area.Size), sprite.UvArea.PointAt(inner / sprite.Area.Size));
    }

    /// <summary>The part of the sprite within its borders, in pixels.</summary>
    Rect PictureOf(Sprite sprite)
    {
        var border = sprite.Border;
        var (min, max) = (new Vector2(border.Left, border.Bottom), sprite.Area.Size - new Vector2(border.Right, border.Top));
        if (borders)
        {
            if (flipX) max.X -= border.Left;
            else min.X += border.Right;
            if (flipY) max.Y -= border.Top;
            else min.Y += border.Bottom;
        }
        return Rect.Between(min, max);
    }
}
