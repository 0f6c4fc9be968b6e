namespace Engine;

/// <summary>
/// How a graphic's units lie on the pixels of the screen. Letters are drawn for such a grid, and stand on it once they rest.
/// </summary>
/// <param name="Scale">Pixels a unit.</param>
/// <param name="Origin">The graphic's origin in pixels, of which only the fraction counts; (0, 0) for a graphic that is turned or
/// stretched.</param>
readonly record struct PixelGrid(float Scale, Vector2 Origin, bool IsUpright)
{
    const float still = 0.02f, sameScale = 0.0005f;

    /// <param name="m">The matrix from the graphic to the screen, whose units are pixels.</param>
    public static PixelGrid Of(Matrix4x4 m)
    {
        var across = new Vector2(m.M11, m.M12).Length();
        var up = new Vector2(m.M21, m.M22).Length();
        var isUpright = m.M11 > 0 && m.M22 > 0 && Math.Abs(m.M12) + Math.Abs(m.M21) < 1e-4f * across
            && Math.Abs(across - up) < sameScale * across;
        return new(Math.Max(across, up), isUpright ? new(m.M41, m.M42) : Vector2.Zero, isUpright);
    }

    /// <summary>The grid of a text that stands in the world, where a camera may come nearer at any time.</summary>
    public static PixelGrid InWorld(Transform transform, Camera? camera) =>
        new(Of(transform.WorldMatrix).Scale * (camera?.PixelsPerUnit(transform.Position) ?? 1), Vector2.Zero, IsUpright: false);

    /// <summary>
    /// This grid, or a coarser one if it has more pixels a unit than <paramref name="scale"/>; then nothing needs to stand on whole pixels.
    /// </summary>
    public PixelGrid AtMost(float scale) => Scale <= scale ? this : new(scale, Vector2.Zero, IsUpright: false);

    /// <summary>Whether letters drawn for one grid are sharp on the other.</summary>
    public bool Fits(PixelGrid other)
    {
        if (IsUpright != other.IsUpright || Math.Abs(Scale - other.Scale) > sameScale * Scale) return false;
        var apart = Origin - other.Origin;
        return Math.Abs(apart.X - MathF.Round(apart.X)) < still && Math.Abs(apart.Y - MathF.Round(apart.Y)) < still;
    }

    /// <summary>
    /// Whether the grid has moved no further since <paramref name="before"/> than that of a graphic that is coming to rest.
    /// </summary>
    public bool IsNear(PixelGrid before) =>
        IsUpright == before.IsUpright && Math.Abs(Scale - before.Scale) < sameScale / 4 * Scale
        && Vector2.DistanceSquared(Origin, before.Origin) < still * still / 4;

    public Vector2 ToPixels(Vector2 local) => local * Scale + Origin;

    public Vector2 ToLocal(Vector2 pixels) => (pixels - Origin) / Scale;
}
