namespace Varnhold.Skerrywar;

/// <summary>An island seen from above: how high it stands at each of many small places.</summary>
sealed class HeightMap : IDisposable
{
    public const int perUnit = 16;
    public const float nothing = -10;

    readonly WorkArray<float> memory;
    readonly float[] heights;
    readonly Vector2 origin;

    public readonly int width, depth;

    /// <param name="area">The part of the island to look at, seen from above.</param>
    public HeightMap(Rect area)
    {
        origin = area.Min;
        width = (int)MathF.Ceiling(area.Width * perUnit);
        depth = (int)MathF.Ceiling(area.Height * perUnit);
        memory = WorkArray<float>.Take(width * depth, nothing);
        heights = memory.items;
    }

    public void Dispose() => memory.Dispose();

    public float highest { get; private set; } = nothing;

    /// <summary>Adds a mesh where it stands higher than what is there already.</summary>
    public void Add(Mesh mesh, Matrix4x4 matrix)
    {
        var corners = mesh.Vertices;
        var indices = mesh.Indices;
        for (var i = 0; i < indices.Length; i += 3)
            Add(matrix.TransformPoint(corners[indices[i]].Position), matrix.TransformPoint(corners[indices[i + 1]].Position),
                matrix.TransformPoint(corners[indices[i + 2]].Position));
    }

    void Add(Vector3 a, Vector3 b, Vector3 c)
    {
        Vector2 p = InPixels(a), q = InPixels(b), r = InPixels(c);
        var area = Cross(q - p, r - p);
        if (Math.Abs(area) < 1e-4f) return;
        Vector2 min = Vector2.Min(p, Vector2.Min(q, r)), max = Vector2.Max(p, Vector2.Max(q, r));
        int left = Math.Max(0, (int)MathF.Ceiling(min.X)), right = Math.Min(width - 1, (int)MathF.Floor(max.X));
        int near = Math.Max(0, (int)MathF.Ceiling(min.Y)), far = Math.Min(depth - 1, (int)MathF.Floor(max.Y));
        for (var y = near; y <= far; y++)
            for (var x = left; x <= right; x++)
            {
                var at = new Vector2(x, y);
                float u = Cross(r - q, at - q) / area, v = Cross(p - r, at - r) / area, w = 1 - u - v;
                if (u < 0 || v < 0 || w < 0) continue;
                ref var height = ref heights[y * width + x];
                height = Math.Max(height, u * a.Y + v * b.Y + w * c.Y);
                highest = Math.Max(highest, height);
            }

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }

    Vector2 InPixels(Vector3 point) => (new Vector2(point.X, point.Z) - origin) * perUnit - new Vector2(0.5f);

    public float At(float x, float z)
    {
        int column = (int)((x - origin.X) * perUnit), row = (int)((z - origin.Y) * perUnit);
        return (uint)column < (uint)width && (uint)row < (uint)depth ? heights[row * width + column] : nothing;
    }

    /// <summary>
    /// The map with the greatest height within a distance of each place. It is found along the rows first, then across them.
    /// </summary>
    public HeightMap Widened(int pixels)
    {
        using var rows = Widened(pixels, 1, width);
        return rows.Widened(pixels, width, depth);
    }

    HeightMap Widened(int pixels, int stride, int length)
    {
        var wide = new HeightMap(new(origin, new Vector2(width, depth) / perUnit)) { highest = highest };
        for (var i = 0; i < width * depth; i++)
        {
            var place = i / stride % length;
            var best = nothing;
            for (var j = Math.Max(-pixels, -place); j <= Math.Min(pixels, length - 1 - place); j++)
                best = Math.Max(best, heights[i + j * stride]);
            wide.heights[i] = best;
        }
        return wide;
    }
}
