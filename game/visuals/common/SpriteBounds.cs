namespace Varnhold.Skerrywar;

/// <summary>A sprite as one upright rectangle, for builders that make meshes out of many sprites.</summary>
/// <param name="vertexBounds">In units around the pivot.</param>
/// <param name="uvRect">Its part of the texture, 0 to 1.</param>
public readonly record struct SpriteBounds(Rect vertexBounds, Rect uvRect)
{
    public SpriteBounds(Sprite sprite) : this(Around(sprite.Mesh.Vertices), sprite.UvArea) { }

    static Rect Around(ReadOnlySpan<Vertex> vertices)
    {
        Vector2 min = vertices[0].Position.XY(), max = min;
        foreach (var vertex in vertices) (min, max) = (Vector2.Min(min, vertex.Position.XY()), Vector2.Max(max, vertex.Position.XY()));
        return Rect.Between(min, max);
    }

    /// <summary>A corner of the sprite, in this order: lower left, lower right, upper left, upper right.</summary>
    public Vector2 GetCorner(int index) => Corner(vertexBounds, index);

    /// <summary>The same corner in the texture.</summary>
    public Vector2 GetUvCorner(int index) => Corner(uvRect, index);

    static Vector2 Corner(Rect rect, int index) => new(index is 0 or 2 ? rect.X : rect.Max.X, index is 0 or 1 ? rect.Y : rect.Max.Y);
}
