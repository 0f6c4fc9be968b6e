namespace Varnhold.Skerrywar;

/// <summary>
/// An island from above, for the colours of its ground and of the sea around it: how far the shore is, and where paths run.
/// </summary>
/// <remarks>
/// In one picture, red is the way to the shore in units, green the same in eights of units, blue a path, and opacity how near a beach is.
/// In the other one, which only the land reads, red tells damp patches of the meadows from dry ones, green is how far inland grass
/// begins, blue a path with its soft edges, and opacity the stripes of the scythe.
/// </remarks>
sealed class GroundMap : IDisposable
{
    const int perUnit = 16;

    /// <summary>How far around the island the sea knows of the land: until the fog has closed over it.</summary>
    public const float margin = 6.75f;

    const float farthest = 8;

    /// <summary>The way to the shore is exact up to this length, and roughly right beyond it.</summary>
    const float exact = 0.7f;

    /// <summary>At the rims of this width a path has half faded into the grass. Trees keep off it.</summary>
    public const float pathWidth = 0.17f;

    readonly int width, depth;
    readonly Vector2 origin;
    readonly WorkArray<float> memory, memoryOfBeach, memoryOfPath;
    readonly float[] ways, waysToBeach, waysToPath;
    readonly TexturePool pool;
    Texture? texture, turf;

    /// <param name="island">Size of the island, in units.</param>
    public GroundMap(Vector2 island, TexturePool pool)
    {
        this.pool = pool;
        origin = -island / 2 - new Vector2(margin);
        (width, depth) = ((int)(-origin.X * 2 * perUnit), (int)(-origin.Y * 2 * perUnit));
        texture = pool.Get(width, depth, TextureFilter.Linear);
        turf = pool.Get(width, depth, TextureFilter.Linear);
        (memory, memoryOfBeach, memoryOfPath) = (Ways(), Ways(), Ways());
        (ways, waysToBeach, waysToPath) = (memory.items, memoryOfBeach.items, memoryOfPath.items);

        WorkArray<float> Ways() => WorkArray<float>.Take(width * depth, farthest);
    }

    /// <summary>Finds where a mesh meets the water.</summary>
    public void AddShore(Mesh mesh, Matrix4x4 matrix)
    {
        Span<Vector2> meeting = stackalloc Vector2[3];
        var indices = mesh.Indices;
        for (var i = 0; i < indices.Length; i += 3)
        {
            Vector3 a = At(mesh, matrix, indices[i]), b = At(mesh, matrix, indices[i + 1]), c = At(mesh, matrix, indices[i + 2]);
            var count = 0;
            if (Crosses(a, b, ref meeting[count])) count++;
            if (Crosses(b, c, ref meeting[count])) count++;
            if (count < 2 && Crosses(c, a, ref meeting[count])) count++;
            if (count < 2) continue;
            Shorten(ways, meeting[0], meeting[1], exact);
            var isLevel = Vector3.Cross(b - a, c - a).Normalised().Y > 0.6f;
            if (isLevel) Shorten(waysToBeach, meeting[0], meeting[1], 1);
        }

        static Vector3 At(Mesh mesh, Matrix4x4 matrix, int index) => matrix.TransformPoint(mesh.Vertices[index].Position);

        static bool Crosses(Vector3 a, Vector3 b, ref Vector2 at)
        {
            float above = a.Y - WorldConstants.waterLevel, below = b.Y - WorldConstants.waterLevel;
            if (above > 0 == below > 0) return false;
            var point = Maths.Lerp(a, b, above / (above - below));
            at = new(point.X, point.Z);
            return true;
        }
    }

    /// <summary>Shortens the ways of all places within reach of a line.</summary>
    void Shorten(float[] ways, Vector2 a, Vector2 b, float reach)
    {
        var places = PlacesIn(Rect.Between(Vector2.Min(a, b), Vector2.Max(a, b)).Grown(reach));
        for (var y = places.y; y <= places.w; y++)
            for (var x = places.x; x <= places.z; x++)
            {
                ref var way = ref ways[y * width + x];
                way = Math.Min(way, VectorUtility.DistanceToSegment(a, b, origin + new Vector2(x + 0.5f, y + 0.5f) / perUnit));
            }
    }

    /// <summary>The places of the map in an area: the first column and row, then the last ones.</summary>
    Int4 PlacesIn(Rect area)
    {
        Int2 from = Vector2.Max((area.Min - origin) * perUnit, Vector2.Zero).FloorToInt();
        Int2 to = Vector2.Min((area.Max - origin) * perUnit, new(width - 1, depth - 1)).FloorToInt();
        return new(from.x, from.y, to.x, to.y);
    }

    public void AddPath(List<Vector2> points)
    {
        for (var i = 1; i < points.Count; i++) Shorten(waysToPath, points[i - 1], points[i], pathWidth);
    }

    /// <summary>Finds the ways of places further off, row by row there and back, and shows all to the shaders.</summary>
    public void Finish()
    {
        for (var i = 0; i < width * depth; i++) Shorten(i, -1);
        for (var i = width * depth - 1; i >= 0; i--)
        {
            Shorten(i, 1);
            texture!.Pixels[i] = new Colour(ways[i], ways[i] / farthest, 1 - waysToPath[i] / pathWidth, 1 - waysToBeach[i]);
            turf!.Pixels[i] = TurfAt(i);
        }
        texture!.Changed();
        turf!.Changed();
    }

    /// <summary>Gives back what only the baking needs.</summary>
    public void Dispose()
    {
        foreach (var array in (ReadOnlySpan<WorkArray<float>>)[memory, memoryOfBeach, memoryOfPath]) array.Dispose();
    }

    Colour TurfAt(int i)
    {
        const float stripe = 0.25f, shoreWidth = 0.42f, softness = 0.35f;
        var at = origin + new Vector2(i % width + 0.5f, i / width + 0.5f) / perUnit;
        if (Math.Max(Math.Abs(at.X) + origin.X, Math.Abs(at.Y) + origin.Y) > 1 - margin) return default;    // the open sea
        var patches = 0.65f * SoftNoise.At(at.X * 0.55f + 3.7f, at.Y * 0.55f + 3.7f)
            + 0.35f * SoftNoise.At(at.X * 1.3f + 9.1f, at.Y * 1.3f + 9.1f);
        var inland = ways[i] - shoreWidth - 0.5f * (patches - 0.5f) - 0.12f * (SoftNoise.At(at.X * 2.4f, at.Y * 2.4f) - 0.5f);
        var mown = Math.Clamp(MathF.Sin(Vector2.Dot(at, new(0.83f, 0.56f)) * MathF.PI / stripe) * 6, -1, 1);
        return new(patches, 0.5f + inland * softness, Maths.SmoothStep(0.3f, 0.7f, 1 - waysToPath[i] / pathWidth), 0.5f + 0.5f * mown);
    }

    /// <summary>
    /// Shortens the way of a place if it is shorter over a neighbour: one in the row before or behind, or the one beside it.
    /// </summary>
    void Shorten(int i, int side)
    {
        const float straight = 1f / perUnit, diagonal = 1.4142f / perUnit;
        var (x, row) = (i % width, i + side * width);
        var best = ways[i];
        if ((uint)(x + side) < (uint)width) best = Math.Min(best, ways[i + side] + straight);
        if ((uint)row < (uint)(width * depth))
        {
            best = Math.Min(best, ways[row] + straight);
            if (x > 0) best = Math.Min(best, ways[row - 1] + diagonal);
            if (x < width - 1) best = Math.Min(best, ways[row + 1] + diagonal);
        }
        ways[i] = best;
    }

    public void Publish()
    {
        Shader.Globals.Set("_GroundTex", texture);
        Shader.Globals.Set("_TurfTex", turf);
        Shader.Globals.Set("_GroundArea", new Vector4(origin.X, origin.Y, perUnit / (float)width, perUnit / (float)depth));
    }

    public void Release()
    {
        pool.Release(ref texture);
        pool.Release(ref turf);
    }
}
