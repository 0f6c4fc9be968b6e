namespace Varnhold.Skerrywar.UI;

/// <summary>Cuts pictures along a shape. The edges are those of a mesh, so they are smooth, and no mask divides the drawing.</summary>
public static class Cutout
{
    const int stepsPerCorner = 12;

    /// <summary>How many corners <see cref="RoundRim"/> writes.</summary>
    public const int rimLength = 4 * (stepsPerCorner + 1);

    /// <summary>Writes the corners of a box with round corners, clockwise.</summary>
    public static void RoundRim(Rect box, float radius, Span<Vector2> rim)
    {
        radius = Math.Min(radius, Math.Min(box.Width, box.Height) / 2);
        var inner = box.Grown(-radius);
        ReadOnlySpan<Vector2> corners = [new(1, 1), new(1, 0), new(0, 0), new(0, 1)];
        for (var i = 0; i < rimLength; i++)
        {
            var corner = i / (stepsPerCorner + 1);
            var (sin, cos) = MathF.SinCos((i - corner) * MathF.PI / 2 / stepsPerCorner);
            rim[i] = inner.PointAt(corners[corner]) + radius * new Vector2(sin, cos);
        }
    }

    /// <summary>Adds the part of a picture that lies inside a rim. The rim has no dents, and its corners go clockwise.</summary>
    public static void AddCut(this Mesh mesh, ReadOnlySpan<Vector2> rim, Rect picture, Rect uv, Colour32 colour)
    {
        // each side adds at most one corner
        Span<Vector2> kept = stackalloc Vector2[rim.Length + 4], next = stackalloc Vector2[rim.Length + 4];
        rim.CopyTo(kept);
        var count = rim.Length;
        for (var side = 0; side < 4; side++)
        {
            count = CutSide(kept[..count], next, picture, side);
            var swap = kept;
            kept = next;
            next = swap;
        }
        var first = mesh.VertexCount;
        foreach (var corner in kept[..count])
            mesh.Add(new(new(corner, 0), Vector3.UnitZ, uv.PointAt((corner - picture.Min) / picture.Size), colour));
        for (var i = 2; i < count; i++) mesh.AddTriangle(first, first + i - 1, first + i);
    }

    /// <summary>
    /// Fills a shape with a picture that is repeated to all sides. Neighbours mirror each other, so that their edges meet, whatever is on
    /// the picture.
    /// </summary>
    /// <param name="picture">One place of the picture, where it is as drawn.</param>
    public static void AddPattern(this Mesh mesh, ReadOnlySpan<Vector2> rim, Rect picture, Rect uv, Colour32 colour)
    {
        Vector2 min = rim[0], max = rim[0];
        foreach (var corner in rim) (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        var (first, end) = ((min - picture.Min) / picture.Size, (max - picture.Min) / picture.Size);
        for (var y = MathF.Floor(first.Y); y < end.Y; y++)
            for (var x = MathF.Floor(first.X); x < end.X; x++)
            {
                var turned = new Vector2(Math.Abs(x % 2), Math.Abs(y % 2));
                mesh.AddCut(rim, new(picture.Min + picture.Size * new Vector2(x, y), picture.Size),
                    new(uv.PointAt(turned), uv.Size * (Vector2.One - 2 * turned)), colour);
            }
    }

    /// <param name="side">The side of the picture that cuts: left, right, lower, upper.</param>
    static int CutSide(ReadOnlySpan<Vector2> rim, Span<Vector2> kept, Rect picture, int side)
    {
        var count = 0;
        for (var i = 0; i < rim.Length; i++)
        {
            var (from, to) = (rim[i], rim[(i + 1) % rim.Length]);
            var (before, after) = (Inside(from), Inside(to));
            if (before >= 0) kept[count++] = from;
            if (before > 0 != after > 0 && before != 0 && after != 0) kept[count++] = Maths.Lerp(from, to, before / (before - after));
        }
        return count;

        float Inside(Vector2 point) => side % 2 == 0 ? point[side / 2] - picture.Min[side / 2] : picture.Max[side / 2] - point[side / 2];
    }
}
