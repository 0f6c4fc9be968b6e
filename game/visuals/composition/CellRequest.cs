namespace SpriteComposing;

/// <summary>Room that a picture needs on a sheet, in pixels.</summary>
/// <param name="margin">Kept free all round.</param>
/// <param name="alignment">The picture begins at a multiple of this; anywhere if it is below 1.</param>
public readonly record struct CellRequest(int width, int height, int margin, int alignment)
{
    /// <summary>The rectangle of the picture itself, in a cell that begins at a corner.</summary>
    public Rect ContentRect(Vector2 corner)
    {
        var start = corner + new Vector2(margin);
        if (alignment >= 1) start = new(Aligned(start.X), Aligned(start.Y));
        return new(start, new(width, height));
    }

    /// <summary>The opposite corner of a cell that begins at a corner.</summary>
    public Vector2 FarCorner(Vector2 corner) => ContentRect(corner).Max + new Vector2(margin);

    float Aligned(float place) => (int)MathF.Ceiling(place / alignment) * alignment;
}
