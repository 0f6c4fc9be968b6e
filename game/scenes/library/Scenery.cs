namespace Varnhold;

/// <summary>The pieces that make one stretch of land differ from the next.</summary>
static class Scenery
{
    const float stepWidth = 0.6f, bankWidth = 0.17f;

    /// <summary>Stones that stand beside each other differ a little.</summary>
    static readonly Swatch[] tones = [Swatch.LightCliff, Swatch.Cliff, Swatch.DarkCliff];

    /// <summary>Seven stone steps between banks of turf, from the ground in the south up to an edge in the north.</summary>
    /// <param name="edge">Where the cliff begins, along z. From there on the steps are cut into it.</param>
    public static void Stairs(Sculpture land, float foot, float top, float edge)
    {
        const int steps = 7;
        const float half = stepWidth / 2;
        for (var i = 0; i < steps; i++)
        {
            float near = Maths.Lerp(foot, top, i / (float)steps), far = Maths.Lerp(foot, top, (i + 1) / (float)steps);
            float low = i / (float)steps, high = (i + 1) / (float)steps;
            Riser(land, half, low, high, near);
            land.Face(Swatch.Path, Vector3.UnitY,
                [new(-half, high, near), new(half, high, near), new(half, high, far), new(-half, high, far)], [1, 1, 0.85f, 0.85f]);
            foreach (var side in (float[])[-half, half])
                land.Face(Swatch.Step, new(side, 0, 0),
                    [new(side, low - 0.1f, near), new(side, high, near), new(side, high, far), new(side, low - 0.1f, far)], 0.8f);
        }
        foreach (var side in (float[])[-1, 1])
        {
            if (top <= edge) Bank(land, side * half, side * (half + bankWidth), foot, top);
            else Pillars(land, side * half, foot, top, edge);
        }
        Threshold(land, half, top);
    }

    /// <summary>The front of a step. It takes some of the light that falls on the step before it.</summary>
    static void Riser(Sculpture land, float half, float low, float high, float z)
    {
        Vector3 towards = new(0, 0.5f, -1);
        land.Sheet(2,
        [
            new(new(-half, low, z), towards, Swatch.Step, 0.75f), new(new(half, low, z), towards, Swatch.Step, 0.75f),
            new(new(-half, high, z), towards, Swatch.Step), new(new(half, high, z), towards, Swatch.Step),
        ]);
    }

    /// <summary>Above the last step the ground is trodden bare. That wears off into the turf.</summary>
    static void Threshold(Sculpture land, float half, float top)
    {
        const int width = 4;
        ReadOnlySpan<(float z, float y, float cover)> rows =
            [(-0.09f, 0.98f, 1), (-0.09f, 1.018f, 1), (0.06f, 1.018f, 1), (0.3f, 1.01f, 0)];
        Span<SheetCorner> corners = stackalloc SheetCorner[rows.Length * width];
        for (var i = 0; i < rows.Length; i++)
        {
            var (z, y, cover) = rows[i];
            for (var j = 0; j < width; j++)
            {
                var reach = z < 0 ? half : half + 0.08f;
                var (x, isEdge) = j switch
                {
                    0 => (-reach, true),
                    1 => (-half + 0.04f, false),
                    2 => (half - 0.04f, false),
                    _ => (reach, true)
                };
                var place = new Vector3(x, isEdge ? y - 0.005f : y, top + z);
                corners[i * width + j] = new(place, Vector3.UnitY, Swatch.Path) { Cover = isEdge ? 0 : cover };
            }
        }
        land.Sheet(width, corners);
    }

    /// <summary>Columns of the cliff that were left standing beside steps cut into it, lower and lower.</summary>
    static void Pillars(Sculpture land, float inner, float foot, float top, float edge)
    {
        ReadOnlySpan<Swatch> sides = [Swatch.Cliff, Swatch.LightCliff, Swatch.DarkCliff, Swatch.Cliff];
        var outwards = Math.Sign(inner);
        for (var i = 0; i < sides.Length; i++)
        {
            var radius = 0.085f - 0.012f * i;
            var z = edge - 0.03f - 0.125f * i;
            land.Column(sides[i], Swatch.Stone, new(inner + outwards * radius * 0.75f, -0.05f, z),
                radius, (z - foot) / (top - foot) + 0.23f, 0.07f * i * outwards);
        }
    }

    /// <summary>Turf on a low wall beside the steps.</summary>
    static void Bank(Sculpture land, float inner, float outer, float foot, float top)
    {
        const int width = 7, length = 6, walls = 5;
        const float round = 0.04f;
        var side = Math.Sign(outer);
        var up = new Vector3(0, top - foot, -1).Normalised();
        Vector3 outwards = new(side, 0, 0);
        Span<SheetCorner> corners = stackalloc SheetCorner[length * width];
        for (var i = 0; i < length; i++)
        {
            // As high as the corners of the steps, with a soft toe at both ends
            var (z, y) = i switch
            {
                0 => (foot - 0.07f, -0.03f),
                1 => (foot - 0.04f, 0.07f),
                2 => (foot + 0.03f, 0.18f),
                3 => (top - 0.17f, 1.02f),
                4 => (top - 0.05f, 1.06f),
                _ => (top + 0.07f, 0.98f)
            };
            var row = corners[(i * width)..];
            row[0] = new(new(inner, y - 0.2f, z), -outwards, Swatch.Turf, 0.8f);
            row[1] = new(new(inner, y - round / 2, z), up - outwards, Swatch.CoolGrass);
            row[2] = new(new(inner + side * round, y, z), up, Swatch.CoolGrass) { Cover = 0.5f };
            row[3] = new(new(outer - side * round, y, z), up, Swatch.CoolGrass) { Cover = 0.5f };
            row[4] = new(new(outer, y - round, z), up + outwards, Swatch.WarmGrass);
            row[5] = new(new(outer, y - 0.12f, z), outwards, Swatch.Turf);
            row[6] = new(new(outer - side * 0.02f, y - 0.15f, z), outwards, Swatch.Soil, 0.8f);
        }
        land.Sheet(width, corners);
        for (var i = 0; i < walls; i++)
        {
            // Every other part stands back a little, and goes on behind those beside it.
            var isBack = i % 2 == 1;
            var (x, past) = (outer - side * (isBack ? 0.03f : 0.015f), isBack ? 0.02f : 0);
            float from = Maths.Lerp(foot, top, i / (float)walls) - past, to = Maths.Lerp(foot, top, (i + 1) / (float)walls) + past;
            var swatch = (i % 3) switch { 0 => Swatch.Cliff, 1 => Swatch.LightCliff, _ => Swatch.DarkCliff };
            land.Face(swatch, outwards,
                [new(x, -0.1f, from), new(x, -0.1f, to), new(x, Top(to), to), new(x, Top(from), from)], [0.8f, 0.8f, 1, 1]);
        }

        // The wall's upper edge, which the turf hides
        float Top(float z) => Math.Min(0.95f, (z - foot) / (top - foot) + 0.04f);
    }

    /// <summary>Broken columns, such as lie below cliffs and stand in the sea.</summary>
    public static void Columns(Sculpture land, int seed, int count, Vector3 middle, float spread, float highest)
    {
        var chance = new Chance(seed);
        for (var i = 0; i < count; i++)
        {
            var place = chance.InUnitDisc() * spread;
            var radius = chance.Float(0.07f, 0.13f);
            var height = highest * Maths.Lerp(1, 0.35f, place.Length() / spread) * chance.Float(0.7f, 1);
            var side = tones[chance.Int(3)];
            land.Column(side, Swatch.Stone, middle + new Vector3(place.X, 0, place.Y), radius, height, chance.Float());
        }
    }

    /// <summary>Flat stones that somebody has piled up to mark a way.</summary>
    public static void Cairn(Sculpture land, Vector3 foot, float size)
    {
        const int stones = 5;
        for (var i = 0; i < stones; i++)
        {
            var up = i / (stones - 1f);
            float thickness = size * Maths.Lerp(0.11f, 0.06f, up), radius = size * Maths.Lerp(0.16f, 0.05f, up);
            var aside = new Vector3(i % 2 == 0 ? 0.012f : -0.012f, 0, i % 3 * 0.012f - 0.012f) * size;
            land.Column(tones[i % 3], Swatch.Stone, foot + aside, radius, thickness, i * 0.13f);
            foot.Y += thickness;
        }
    }

    /// <summary>Columns of a cliff that stand out from it and rise above its edge.</summary>
    public static void Crag(Sculpture land, int seed, float x, float highest)
    {
        const int columns = 6;
        const float wall = -0.02f;
        var chance = new Chance(seed);
        for (var i = 0; i < columns; i++)
        {
            var fromMiddle = (i - (columns - 1) / 2f) / columns;
            var height = highest * (1 - Math.Abs(fromMiddle) * 0.75f) * chance.Float(0.9f, 1);
            land.Column(tones[chance.Int(3)], Swatch.Stone, new(x + fromMiddle * 0.62f, -0.05f, wall + chance.Float(-0.07f, 0.03f)),
                chance.Float(0.075f, 0.11f), height, chance.Float());
        }
    }

    /// <summary>Broken columns in the water, one or two before a cliff.</summary>
    public static void Breakers(Sculpture land, LandPlan plan, int seed)
    {
        const float seabed = -0.45f;
        var chance = new Chance(seed);
        var walls = plan.facets.FindAll(facet => facet is { high: 2, low: 0 });
        for (var i = chance.Int(1, 3); i > 0 && walls.Count > 0; i--)
        {
            var wall = walls[chance.Int(walls.Count)];
            walls.Remove(wall);
            var radius = chance.Float(0.075f, 0.115f);
            var place = (wall.foot[0] + wall.foot[^1]) / 2 + wall.down * (radius * chance.Float(0.5f, 1));
            var side = tones[chance.Int(3)];
            land.Column(side, Swatch.Stone, Terrain.At(place, seabed), radius,
                chance.Float(0.1f, 0.55f) + WorldConstants.waterLevel - seabed, chance.Float(0, 0.17f));
        }
    }

    /// <summary>
    /// A hollow in the foot of a cliff whose wall runs along x, under an arch of stones. It fills the gap of an open cliff.
    /// </summary>
    /// <param name="height">Height of the hollow's top above the ground of the cell.</param>
    public static void Cave(Sculpture land, float foot, float height)
    {
        const int bends = 8, points = bends + 3;    // along the arch, and down to the ground on both sides
        const float half = 0.17f, ring = 0.07f, wall = LandPlan.bend, top = 0.52f, front = -0.1f, back = 0.08f;
        var spring = height - half;

        // The wall around the hollow, on either side
        Span<Vector3> around = stackalloc Vector3[bends / 2 + 5];
        foreach (var side in (float[])[-1, 1])
        {
            around[0] = new(side * wall, foot, 0);
            for (var i = 0; i <= bends / 2 + 1; i++) around[i + 1] = Arch(side < 0 ? i : points - 1 - i, half, 0);
            around[^2] = new(0, top, 0);
            around[^1] = new(side * wall, top, 0);
            var first = land.mesh.VertexCount;
            land.Face(Swatch.Cliff, -Vector3.UnitZ, around);
            land.Face(Swatch.Cliff, new(side, 0, 0),
                [new(side * wall, foot, 0), new(side * wall, top, 0),
                    new(side * wall, top, back + 0.02f), new(side * wall, foot, back + 0.02f)]);
            land.Face(Swatch.Cliff, new(-side, 0, 0),
                [new(0, height, 0), new(0, top, 0), new(0, top, back + 0.02f), new(0, height, back + 0.02f)]);
            Terrain.JoinColumn(land.mesh.Vertices[first..], new(side * wall / 2, 0), -Vector2.UnitY);
        }

        // Stones stand out from it, each a little differently.
        for (var i = 0; i < points - 1; i++)
        {
            var face = front - (i % 2 == 0 ? 0.012f : 0);
            Vector3 a = Arch(i, half, face), b = Arch(i + 1, half, face),
                c = Arch(i + 1, half + ring, face), d = Arch(i, half + ring, face);
            var outwards = (c + d - a - b) with { Z = 0 };
            var swatch = tones[i % 3];
            land.Face(swatch, -Vector3.UnitZ, [a, b, c, d]);
            land.Face(swatch, outwards, [d, c, c with { Z = back }, d with { Z = back }], 0.8f);
            land.Face(swatch, -outwards, [a, b, b with { Z = back }, a with { Z = back }], 0.6f);
            land.Face(swatch, b - a, [b, c, c with { Z = back }, b with { Z = back }], 0.7f);
            land.Face(swatch, a - b, [a, d, d with { Z = back }, a with { Z = back }], 0.7f);
        }

        // The hollow gets darker and narrower inwards.
        ReadOnlySpan<(float z, float width, Swatch swatch, float air)> depths = [(0, 1, Swatch.DarkCliff, 0.5f),
            (0.1f, 0.96f, Swatch.Dark, 0.4f), (0.3f, 0.7f, Swatch.Dark, 0.2f), (0.32f, 0, Swatch.Dark, 0.2f)];
        var middle = new Vector3(0, (foot + spring) / 2, 0);
        Span<SheetCorner> hollow = stackalloc SheetCorner[depths.Length * (points + 1)];
        for (var row = 0; row < depths.Length; row++)
        {
            var (z, width, swatch, air) = depths[row];
            for (var i = 0; i <= points; i++)
            {
                var rim = Arch(i % points, half, 0) - middle;
                hollow[row * (points + 1) + i] = new(middle + rim * width + new Vector3(0, 0, z), -rim - 0.2f * Vector3.UnitZ, swatch, air);
            }
        }
        land.Sheet(points + 1, hollow);

        // From the ground in the west over the arch to the ground in the east
        Vector3 Arch(int i, float radius, float z)
        {
            if (i == 0 || i == points - 1) return new(i == 0 ? -radius : radius, foot, z);
            var (sin, cos) = MathF.SinCos((i - 1) / (float)bends * MathF.PI);
            return new(-cos * radius, spring + sin * radius, z);
        }
    }

    /// <summary>A spring in the turf whose brook falls over an edge along x, down to the south.</summary>
    public static void Waterfall(Sculpture land, float edge, float foot)
    {
        const int width = 7;
        const float above = 0.014f;

        // The brook along its way: how far east it runs, half its width, and how far its banks reach. It leans outwards where it falls.
        ReadOnlySpan<(float z, float y, float x, float half, float bank, float lean)> way =
        [
            (0.44f, above, 0.05f, 0, 0.02f, 0), (0.42f, above, 0.05f, 0.05f, 0.05f, 0),
            (0.37f, above, 0.05f, 0.1f, 0.05f, 0), (0.31f, above, 0.05f, 0.115f, 0.05f, 0),
            (0.25f, above, 0.045f, 0.09f, 0.05f, 0), (0.2f, above, 0.03f, 0.06f, 0.05f, 0),
            (0.13f, above, -0.005f, 0.05f, 0.045f, 0), (0.06f, above, -0.01f, 0.06f, 0.04f, 0),
            (0, above, 0, 0.075f, 0.03f, 0), (-0.05f, above - 0.002f, 0, 0.08f, 0, 0.2f),
            (-0.078f, -0.012f, 0, 0.08f, 0, 0.6f), (-0.1f, -0.06f, 0, 0.082f, 0, 0.9f),
            (-0.13f, -0.2f, 0, 0.085f, 0, 1), (-0.16f, -0.5f, 0, 0.09f, 0, 1),
            (-0.18f, foot - edge + 0.2f, 0, 0.1f, 0, 1), (-0.23f, foot - edge, 0, 0.13f, 0, 0.9f),
        ];
        Span<SheetCorner> corners = stackalloc SheetCorner[way.Length * width];
        for (var i = 0; i < way.Length; i++)
        {
            var (z, y, x, half, bank, lean) = way[i];
            for (var j = 0; j < width; j++)
            {
                // The water ends where its cover is one half.
                var side = Math.Sign(j - width / 2);
                var (off, cover) = Math.Abs(j - width / 2) switch
                {
                    0 => (0, 1f),
                    1 => (half * 0.5f, 0.75f),
                    2 => (half, 0.5f),
                    _ => (half + bank, bank > 0 ? 0 : 0.5f)
                };
                if (half == 0) cover = Math.Min(cover, 0.4f);
                corners[i * width + j] = new(new(x + side * off, edge + y, z), new(0, 1 - lean, -lean), Swatch.Water) { Cover = cover };
            }
        }
        land.Sheet(width, corners);
    }

    /// <summary>Where a waterfall is heard, a little before its foot.</summary>
    public static SceneObject Splash()
    {
        var splash = new SceneObject("Splash") { new WaterfallSplash { radius = 0.12f } };
        splash.Transform.LocalPosition = new(0, 0.1f, -0.35f);
        return splash;
    }

    /// <summary>A boat that was pulled up the sand.</summary>
    public static void Boat(Sculpture land, Vector3 middle, float turn)
    {
        land.matrix = Matrix4x4.CreateRotationY(turn) * Matrix4x4.CreateTranslation(middle);
        const int steps = 6;
        for (var i = 0; i < steps; i++)
        {
            foreach (var side in (float[])[-1, 1])
            {
                Vector3 a = Hull(i, side, 1), b = Hull(i + 1, side, 1), c = Hull(i + 1, side, 0), d = Hull(i, side, 0);
                land.Face(Swatch.Wood, new(0, 0, side), [a, b, c, d]);
                land.Face(Swatch.Step, new(0, 1, -side), [a, b, c, d], 0.8f);
            }
            land.Face(Swatch.DarkWood, Vector3.UnitY,
                [Hull(i, -1, 0.25f), Hull(i + 1, -1, 0.25f), Hull(i + 1, 1, 0.25f), Hull(i, 1, 0.25f)], 0.8f);
        }
        land.Box(Swatch.Path, Swatch.Path, new(-0.02f, 0.06f, -0.08f), new(0.03f, 0.08f, 0.08f));
        land.matrix = Matrix4x4.Identity;

        static Vector3 Hull(int i, float side, float up)
        {
            var along = i / (float)steps * 2 - 1;
            var width = 0.1f * (1 - along * along) * (0.75f + 0.25f * up);
            return new(along * 0.24f, up * (0.1f + 0.05f * along * along), side * width);
        }
    }

    /// <summary>Furrows behind a fence.</summary>
    public static void Garden(Sculpture land)
    {
        const float half = 0.36f;
        for (var i = 0; i < 4; i++)
        {
            var z = -0.24f + i * 0.16f;
            land.Box(Swatch.Soil, Swatch.Soil, new(-0.28f, 0, z - 0.045f), new(0.28f, 0.03f, z + 0.045f));
            for (var j = 0; j < 5; j++)
                land.Box(Swatch.CoolGrass, i % 2 == 0 ? Swatch.CoolGrass : Swatch.WarmGrass,
                    new(-0.24f + j * 0.11f, 0.03f, z - 0.02f), new(-0.19f + j * 0.11f, 0.08f, z + 0.02f));
        }
        for (var side = 0; side < 3; side++)
        {
            land.matrix = Matrix4x4.CreateRotationY(side * MathF.PI / 2);
            for (var i = 0; i <= 3; i++)
                land.Box(Swatch.Wood, Swatch.Wood, new(-half + i * half * 2 / 3 - 0.012f, 0, half - 0.012f),
                    new(-half + i * half * 2 / 3 + 0.012f, 0.15f, half + 0.012f));
            foreach (var y in (float[])[0.05f, 0.105f])
                land.Box(Swatch.Wood, Swatch.Wood, new(-half, y, half - 0.006f), new(half, y + 0.02f, half + 0.006f));
        }
        land.matrix = Matrix4x4.Identity;
    }

    /// <summary>A ring of standing stones around a banner.</summary>
    public static void Checkpoint(Sculpture land)
    {
        for (var i = 0; i < 7; i++)
        {
            var (sin, cos) = MathF.SinCos(i / 7f * MathF.Tau);
            land.Column(i % 2 == 0 ? Swatch.LightCliff : Swatch.Cliff, Swatch.Stone,
                new(sin * 0.36f, 0, cos * 0.36f), 0.06f, 0.16f + 0.05f * (i % 3), i * 0.1f);
        }
        land.Column(Swatch.Stone, Swatch.Path, default, 0.17f, 0.06f);
        land.Box(Swatch.Wood, Swatch.Wood, new(-0.015f, 0, -0.015f), new(0.015f, 0.95f, 0.015f));
        foreach (var side in (Vector3[])[-Vector3.UnitZ, Vector3.UnitZ])
            land.Face(Swatch.Banner, side,
                [new(0.015f, 0.93f, 0), new(0.34f, 0.88f, 0.02f), new(0.27f, 0.78f, 0.02f), new(0.34f, 0.68f, 0.02f),
                    new(0.015f, 0.66f, 0)]);
    }
}
