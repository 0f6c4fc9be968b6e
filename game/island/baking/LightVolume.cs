namespace Varnhold.Skerrywar;

/// <summary>How much of the sky and of the sun each place on an island sees: what makes its corners dark and its shadows soft.</summary>
/// <remarks>
/// Red is the sky, green the sun. It is read a little before a surface, so places inside the land take over what their
/// neighbours have.
/// </remarks>
sealed class LightVolume
{
    const int finest = 10;   // most points for a unit of length
    const int widestTexture = 8192;
    const float margin = 1, below = 0.3f, above = 0.7f;

    /// <summary>Places this far from any surface are in the open.</summary>
    const float nearSurface = 0.25f;

    readonly HeightMap relief;
    HeightMap surroundings = null!;
    readonly List<Box> canopies;
    readonly Fake3dTex texture;
    readonly Int3 size;
    readonly Vector3 origin;
    readonly float perUnit = finest;
    bool[] isSolid = [];

    /// <param name="island">Size of the island, in units.</param>
    /// <param name="canopies">Round things in the air that keep light off what lies below them.</param>
    public LightVolume(HeightMap relief, Vector2 island, TexturePool pool, List<Box> canopies)
    {
        this.canopies = canopies;
        this.relief = relief;
        var room = new Vector3(island.X + 2 * margin, Math.Max(relief.highest, 0) + below + above, island.Y + 2 * margin);
        while (MathF.Ceiling(room.X * perUnit) * MathF.Ceiling(room.Y * perUnit) > widestTexture) perUnit--;
        size = (Int3)(room * perUnit + Vector3.One);
        origin = new(-room.X / 2, -below, -room.Z / 2);
        texture = new(size, Colour.White, pool);
        texture.texture.Filter = TextureFilter.Linear;
    }

    public void Bake(Vector3 towardsSun)
    {
        using var solid = WorkArray<bool>.Take(size.CellCount(), false);
        using var wide = relief.Widened((int)(nearSurface * HeightMap.perUnit));
        (isSolid, surroundings) = (solid.items, wide);
        var (sky, sun) = (SkyDirections(), SunDirections(towardsSun));
        Parallel.For(0, size.z, new() { MaxDegreeOfParallelism = IslandGenerationQueue.maxThreads }, z =>
        {
            for (var y = 0; y < size.y; y++)
                for (var x = 0; x < size.x; x++) Light(new(x, y, z), sky, sun);
        });
        for (var round = 1; round <= 3; round++)
            for (var z = 0; z < size.z; z++)
                for (var y = 0; y < size.y; y++)
                    for (var x = 0; x < size.x; x++) Spread(new(x, y, z), round);
        texture.Upload();
        (isSolid, surroundings) = ([], null!);
    }

    public void Publish()
    {
        texture.texture.IsOnlyShown = true;
        texture.PublishGlobals("_LightTex", "", "_LightTexSize");
        Shader.Globals.Set("_LightVolume", new Vector4(size, perUnit));
        Shader.Globals.Set("_LightOrigin", origin);
    }

    public void Release() => texture.Release();

    void Light(Int3 cell, ReadOnlySpan<Vector3> sky, ReadOnlySpan<Vector3> sun)
    {
        var place = origin + (Vector3)cell / perUnit;
        if (place.Y > surroundings.At(place.X, place.Z) + nearSurface) return;
        if (place.Y < relief.At(place.X, place.Z))
        {
            isSolid[VectorUtility.FlatIndex(cell, size)] = true;
            texture.pixels[texture.PixelIndex(cell)] = default;
            return;
        }
        const float skyReach = 2.6f, sunReach = 25;   // a way that leads out of any island
        var (air, sunlight) = BelowTrees(place, sun[0]);
        texture.pixels[texture.PixelIndex(cell)] = new((byte)(Share(place, sky, skyReach) * air),
            (byte)(Share(place, sun, sunReach) * sunlight), 0);
    }

    /// <summary>How much of the sky and of the sun the trees let through to a place.</summary>
    (float Air, float Sun) BelowTrees(Vector3 place, Vector3 towardsSun)
    {
        const float dim = 0.45f;
        float air = 1, sun = 1;
        foreach (var canopy in canopies)
        {
            Vector3 from = (place - canopy.Centre) / canopy.HalfSize, way = towardsSun / canopy.HalfSize;
            var along = -Vector3.Dot(from, way) / way.LengthSquared();
            if (along > 0) sun *= Maths.SmoothStep(0.75f, 1.2f, (from + way * along).Length());
            var radius = canopy.HalfSize.X;
            if (place.Y < canopy.Centre.Y)
                air *= 1 - dim * Maths.SmoothStep(2.2f * radius, 0.4f * radius, Vector3.Distance(place, canopy.Centre));
        }
        return (air, sun);
    }

    /// <summary>The share of rays that get as far as the reach, in 255ths.</summary>
    byte Share(Vector3 from, ReadOnlySpan<Vector3> directions, float reach)
    {
        var free = 0;
        foreach (var direction in directions)
            if (IsFree(from, direction, reach)) free++;
        return (byte)(free * 255 / directions.Length);
    }

    bool IsFree(Vector3 at, Vector3 direction, float reach)
    {
        const float stride = 0.09f;
        var highest = relief.highest;
        for (var way = stride; way < reach; way += stride)
        {
            var point = at + direction * way;
            if (point.Y > highest) return true;
            var height = relief.At(point.X, point.Z);
            if (height > point.Y) return false;
            if (height == HeightMap.nothing && (Math.Abs(point.X) > -origin.X || Math.Abs(point.Z) > -origin.Z)) return true;
        }
        return true;
    }

    /// <summary>Gives a solid place the mean of its neighbours that have light, so that it reaches a little into the land.</summary>
    void Spread(Int3 cell, int round)
    {
        var index = VectorUtility.FlatIndex(cell, size);
        if (!isSolid[index] || texture.pixels[texture.PixelIndex(cell)].A != 0) return;
        int sky = 0, sun = 0, count = 0;
        foreach (var direction in WorldConstants.directions)
        {
            var next = cell + direction;
            if ((uint)next.x >= (uint)size.x || (uint)next.y >= (uint)size.y || (uint)next.z >= (uint)size.z) continue;
            var pixel = texture.pixels[texture.PixelIndex(next)];
            if (pixel.A == 0 || isSolid[VectorUtility.FlatIndex(next, size)] && pixel.A == round) continue;
            sky += pixel.R;
            sun += pixel.G;
            count++;
        }
        if (count > 0) texture.pixels[texture.PixelIndex(cell)] = new((byte)(sky / count), (byte)(sun / count), 0, (byte)round);
    }

    /// <summary>Directions that are spread evenly over the upper half of the sphere.</summary>
    static Vector3[] SkyDirections()
    {
        const int count = 48;
        const float goldenAngle = 2.3999632f;
        var directions = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var up = (i + 0.5f) / count;
            var (sin, cos) = MathF.SinCos(i * goldenAngle);
            directions[i] = new(sin * MathF.Sqrt(1 - up * up), up, cos * MathF.Sqrt(1 - up * up));
        }
        return directions;
    }

    /// <summary>Directions around the sun, so that shadows have soft edges.</summary>
    static Vector3[] SunDirections(Vector3 towardsSun)
    {
        const int count = 6;
        const float spread = 0.052f;   // 3°
        var right = Vector3.Cross(towardsSun, Vector3.UnitY).Normalised();
        var up = Vector3.Cross(right, towardsSun);
        var directions = new Vector3[count];
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            directions[i] = (towardsSun + (right * sin + up * cos) * spread).Normalised();
        }
        return directions;
    }
}
