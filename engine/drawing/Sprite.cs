namespace Engine;

/// <summary>Widths of the edges that a nine-slice picture does not stretch.</summary>
public readonly record struct Border(float Left, float Bottom, float Right, float Top)
{
    public static Border All(float width) => new(width, width, width, width);
}

/// <summary>A part of a texture with a pivot and a size in the world. Its name is the plain one, also in an atlas.</summary>
public sealed class Sprite : Resource
{
    Mesh? mesh;

    /// <param name="area">In pixels from the lower left corner of the texture.</param>
    /// <param name="pivot">From (0, 0) at the lower left of the sprite to (1, 1).</param>
    public Sprite(Texture texture, Rect area, Vector2 pivot, float pixelsPerUnit = 100, Border border = default)
    {
        Texture = texture;
        Area = area;
        Pivot = pivot;
        PixelsPerUnit = pixelsPerUnit;
        Border = border;
        UvArea = new(area.Min / texture.Size, area.Size / texture.Size);
    }

    public Sprite(Texture texture) : this(texture, new(0, 0, texture.Width, texture.Height), new(0.5f)) { }

    public Texture Texture { get; }

    /// <summary>
    /// The sprite's size and place in its texture, in pixels as the picture was drawn. A
    /// large screen may have it in a finer texture: <see cref="UvArea"/> says where.
    /// </summary>
    public Rect Area { get; }

    public Vector2 Pivot { get; }
    public float PixelsPerUnit { get; }
    public Border Border { get; }

    /// <summary>The area as a part of the texture, 0 to 1.</summary>
    public Rect UvArea { get; init; }

    /// <summary>The sprite's rectangle, in units around the pivot.</summary>
    public Rect Bounds => new(-Pivot * Area.Size / PixelsPerUnit, Area.Size / PixelsPerUnit);

    /// <summary>The outline to draw, in units around the pivot: a rectangle unless a tighter one was given.</summary>
    public Mesh Mesh
    {
        get => mesh ??= Quad();
        set => mesh = value;
    }

    Mesh Quad()
    {
        var quad = new Mesh { Name = Name };
        quad.AddQuad(Corner(0, 0), Corner(0, 1), Corner(1, 1), Corner(1, 0));
        return quad;

        Vertex Corner(float x, float y) => new(new(Bounds.PointAt(new(x, y)), 0), -Vector3.UnitZ, UvArea.PointAt(new(x, y)));
    }
}
