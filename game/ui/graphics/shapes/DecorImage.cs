namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A ground with a pattern that repeats itself and is mirrored at both middle lines, so that all four corners look alike. A larger ground
/// shows more of the pattern, not a larger one.
/// </summary>
public sealed class DecorImage : Graphic
{
    /// <summary>Size in pixels for which the pattern is laid out as long as there is none.</summary>
    const float usualSize = 256;

    const int orientations = 8;

    /// <summary>A fan around the middle of the nine vertices.</summary>
    static readonly int[] around = [1, 0, 2, 1, 5, 2, 8, 5, 7, 8, 6, 7, 3, 6, 0, 3];

    /// <summary>The pattern. It has to be a texture that repeats itself.</summary>
    public Texture? texture
    {
        get;
        set
        {
            field = value;
            MarkAllDirty();
        }
    }

    /// <summary>Pixels of the pattern for each unit of the ground.</summary>
    public float tiling { get; set => Write(ref field, value); } = 2;

    /// <summary>How the pattern lies, from 0 to 7: odd numbers don't turn it over, 2 mirrors it sideways, 4 upside down.</summary>
    public int orientation { get; set => Write(ref field, value % orientations); }

    public override Texture? MainTexture => texture;

    protected override void Fill(Mesh mesh)
    {
        var rect = RectTransform.Rect;
        var mirrored = new Vector2(orientation / 2 % 2, orientation / 4 % 2);
        var span = rect.Size / (texture?.Size ?? new(usualSize)) / 2 * tiling;
        var centre = span * (Vector2.One - 2 * mirrored) + mirrored;
        for (var i = 0; i < 9; i++)
        {
            var (column, row) = (i % 3, i / 3);
            var seen = new Vector2(column == 1 ? centre.X : mirrored.X, row == 1 ? centre.Y : mirrored.Y);
            if (orientation % 2 == 0) seen = new(seen.Y, seen.X);
            mesh.Add(new(rect.PointAt(new(column / 2f, row / 2f)).WithZ(), Vector3.UnitZ, seen, Colour));
        }
        for (var i = 0; i < around.Length; i += 2) mesh.AddTriangle(4, around[i], around[i + 1]);
    }
}
