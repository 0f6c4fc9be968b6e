namespace Varnhold;

/// <summary>Houses like toys: white planks, a roof that sags a little, warm windows.</summary>
static class Buildings
{
    const float eaves = 0.38f, ridge = 0.8f, sag = 0.09f, roofDepth = 0.05f;

    /// <summary>A house in the middle of its cell, its ridge along x.</summary>
    /// <param name="hasTurf">Whether the roof has turf; else it has shingles.</param>
    public static SceneObject House(int type, int coins, Vector2 size, float height, bool hasTurf, Vector3 place = default)
    {
        var shape = new Sculpture();
        Walls(shape, size, height);
        Roof(shape, size, height, hasTurf);
        shape.Box(Swatch.Stone, Swatch.Stone, new(size.X * 0.22f, eaves * height, -0.06f),
            new(size.X * 0.22f + 0.11f, (ridge + 0.12f) * height, 0.05f));
        shape.Box(Swatch.Stone, Swatch.Stone, new(size.X * 0.22f - 0.02f, (ridge + 0.1f) * height, -0.08f),
            new(size.X * 0.22f + 0.13f, (ridge + 0.14f) * height, 0.07f));
        var house = new SceneObject("House", GameLayers.houses.number)
        {
            new House { houseType = type, coins = coins },
            new BoxCollider { Centre = new(0, ridge * height / 2, 0), Size = new(size.X, ridge * height, size.Y) },
        };
        Household.MoveIn(house, shape.mesh, size, height);
        house.Transform.LocalPosition = place;
        return house;
    }

    /// <summary>The largest house, over two cells.</summary>
    public static SceneObject Hall()
    {
        var hall = House(3, 3, new(1.5f, 0.6f), 1.1f, hasTurf: true, new(0, 0, 0.5f));
        hall.Transform.LocalEuler = new(0, 90, 0);
        return hall;
    }

    static void Walls(Sculpture shape, Vector2 size, float height)
    {
        const float foot = 0.05f;
        float x = size.X / 2, z = size.Y / 2, top = eaves * height, gable = (ridge - sag) * height - roofDepth;
        // A little higher than the light of its windows on the ground
        shape.Box(Swatch.Stone, Swatch.Stone, new(-x - 0.015f, -0.02f, -z - 0.015f), new(x + 0.015f, foot + 0.006f, z + 0.015f));
        shape.Box(Swatch.Wall, Swatch.Wall, new(-x, foot, -z), new(x, top, z));
        foreach (var side in (float[])[-1, 1])
        {
            Vector3 ahead = new(0, 0, side), aside = new(side, 0, 0);
            shape.Face(Swatch.Wall, aside, [new(side * x, top, -z), new(side * x, top, z), new(side * x, gable, 0)]);
            for (var at = gap; at < x; at += gap)
                foreach (var half in (float[])[-1, 1]) Joint(new(half * (at - gap / 2), foot, side * z), ahead, top);
            for (var at = gap / 2; at < z; at += gap)
                foreach (var half in (float[])[-1, 1]) Joint(new(side * x, foot, half * at), aside, Maths.Lerp(gable, top, at / z));
            RoundWindow(shape, new(side * x, top + 0.09f * height, 0), aside, 0.062f * height);
        }

        // The door with what fits beside it, and windows on the other side of the house
        var door = 0.4f - x;
        Panel(shape, Swatch.Wood, new(door, foot + 0.13f * height, -z), -Vector3.UnitZ, 0.16f, 0.26f * height);
        Panel(shape, Swatch.DarkWood, new(door, foot + 0.12f * height, -z), -1.3f * Vector3.UnitZ, 0.12f, 0.24f * height);
        for (var at = door + 0.25f; at < x - 0.08f; at += 0.29f) Window(shape, new(at, 0.2f * height, -z), -Vector3.UnitZ, height);
        if (door + 0.25f >= x - 0.08f) Window(shape, new(door - 0.22f, 0.2f * height, -z), -Vector3.UnitZ, height);
        for (var at = 0.21f - x; at < x - 0.1f; at += 0.29f) Window(shape, new(at, 0.2f * height, z), Vector3.UnitZ, height);

        // A line between two planks
        void Joint(Vector3 low, Vector3 outwards, float high) =>
            Panel(shape, Swatch.Cliff, low with { Y = (low.Y + high) / 2 }, outwards * 0.4f, 0.007f, high - low.Y);
    }

    /// <summary>The distance between the joints of a wall's planks.</summary>
    const float gap = 0.07f;

    static void Window(Sculpture shape, Vector3 middle, Vector3 outwards, float height)
    {
        const float width = 0.12f, bar = 0.014f;
        Panel(shape, Swatch.Wood, middle, outwards, width + 0.035f, width * height + 0.035f);
        Panel(shape, Swatch.Window, middle, outwards * 1.3f, width, width * height);
        Panel(shape, Swatch.Wood, middle, outwards * 1.6f, bar, width * height);
        Panel(shape, Swatch.Wood, middle, outwards * 1.6f, width, bar);
    }

    static void RoundWindow(Sculpture shape, Vector3 middle, Vector3 outwards, float radius)
    {
        const float bar = 0.012f;
        Disc(Swatch.Wood, 1, radius);
        Disc(Swatch.Window, 1.3f, radius - 0.014f);
        Panel(shape, Swatch.Wood, middle, outwards * 1.6f, bar, radius * 1.8f);
        Panel(shape, Swatch.Wood, middle, outwards * 1.6f, radius * 1.8f, bar);

        void Disc(Swatch swatch, float before, float radius)
        {
            Span<Vector3> rim = stackalloc Vector3[10];
            for (var i = 0; i < rim.Length; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / rim.Length);
                rim[i] = middle + outwards * (before * thin) + new Vector3(0, sin, cos) * radius;
            }
            shape.Face(swatch, outwards, rim);
        }
    }

    /// <summary>How far a piece on a wall stands out from it, times the length of its direction.</summary>
    const float thin = 0.008f;

    /// <summary>A flat piece on a wall.</summary>
    static void Panel(Sculpture shape, Swatch swatch, Vector3 middle, Vector3 outwards, float width, float height)
    {
        Vector3 along = Vector3.Cross(outwards, Vector3.UnitY).Normalised() * width / 2, up = new(0, height / 2, 0);
        middle += outwards * thin;
        shape.Face(swatch, outwards, [middle - along - up, middle + along - up, middle + along + up, middle - along + up]);
    }

    /// <summary>A roof that is highest in the middle, and bends a little on its way down.</summary>
    public static void Roof(Sculpture shape, Vector2 size, float height, bool hasTurf)
    {
        const int lengths = 6, courses = 5;
        const float lip = 0.014f, board = 0.035f;
        float halfLength = size.X / 2 + 0.07f, halfWidth = size.Y / 2 + 0.09f;
        foreach (var side in (float[])[-1, 1])
        {
            for (var i = 0; i < courses; i++)
            {
                float high = i / (float)courses, low = (i + 1) / (float)courses;
                // Darker than the meadow, or the house would vanish in it. Only the ridge is as light.
                if (hasTurf) Rows(new(high, 0, i == 0 ? Swatch.WarmGrass : Swatch.Turf), new(low, 0, Swatch.Turf));
                else
                {
                    // Each course lies on the one below it.
                    Rows(new(high, 0, Swatch.Roof, 0.75f), new(low, lip, Swatch.Roof));
                    Rows(new(low, lip, Swatch.DarkRoof, IsEdge: true), new(low, 0, Swatch.DarkRoof, 0.7f, IsEdge: true));
                }
            }
            Rows(new(1, 0, hasTurf ? Swatch.Soil : Swatch.DarkWood, IsEdge: true),
                new(1, -roofDepth, hasTurf ? Swatch.Soil : Swatch.DarkWood, IsEdge: true));
            for (var i = 0; i < lengths; i++)
            {
                float from = Along(i), to = Along(i + 1);
                shape.Face(Swatch.DarkWood, -Vector3.UnitY,
                    [On(from, 1, -roofDepth), On(to, 1, -roofDepth), On(to, 0, -roofDepth), On(from, 0, -roofDepth)], 0.5f);
            }
            foreach (var end in (float[])[-1, 1]) GableBoard(end);

            // Two rows of corners along the roof, and the skin between them
            void Rows(Row upper, Row lower)
            {
                Span<SheetCorner> corners = stackalloc SheetCorner[2 * (lengths + 1)];
                for (var i = 0; i <= lengths; i++)
                {
                    corners[i] = Corner(Along(i), upper);
                    corners[lengths + 1 + i] = Corner(Along(i), lower);
                }
                shape.Sheet(lengths + 1, corners);
            }

            SheetCorner Corner(float x, Row row)
            {
                const float near = 0.02f;
                var slope = Vector3.Cross(On(x, row.Down + near, 0) - On(x, row.Down - near, 0),
                    On(x + near, row.Down, 0) - On(x - near, row.Down, 0));
                return new(On(x, row.Down, row.Above), row.IsEdge ? new(0, 0.8f, side) : slope.Y < 0 ? -slope : slope, row.Swatch, row.Air);
            }

            void GableBoard(float end)
            {
                Vector3 thick = new(end * board, 0, 0);
                const float above = 0.022f, below = -roofDepth - 0.025f;
                var x = end * (halfLength - board);
                for (var i = 0; i < courses; i++)
                {
                    float high = i / (float)courses, low = (i + 1) / (float)courses;
                    Vector3 a = On(x, high, above), b = On(x, low, above), c = On(x, low, below), d = On(x, high, below);
                    shape.Face(Swatch.Wood, thick, [a + thick, b + thick, c + thick, d + thick]);
                    shape.Face(Swatch.Wood, new(0, 1, side), [a, b, b + thick, a + thick]);
                    shape.Face(Swatch.Wood, -thick, [a, b, On(x, low, 0), On(x, high, 0)], 0.8f);
                    shape.Face(Swatch.DarkWood, -Vector3.UnitY, [c, d, d + thick, c + thick], 0.6f);
                }
                Vector3 top = On(x, 1, above), foot = On(x, 1, below);
                shape.Face(Swatch.Wood, new(0, 0, side), [top, top + thick, foot + thick, foot]);
            }

            Vector3 On(float x, float down, float above)
            {
                var foot = eaves * height - 0.04f;
                return new(x, Maths.Lerp(RidgeAt(x), foot, down) - 0.03f * MathF.Sin(down * MathF.PI) + above, side * halfWidth * down);
            }
        }
        if (!hasTurf) RidgeBeam();

        float Along(int i) => Maths.Lerp(-halfLength, halfLength, i / (float)lengths);

        float RidgeAt(float x) => (ridge - sag * x * x / (halfLength * halfLength)) * height;

        void RidgeBeam()
        {
            ReadOnlySpan<(float z, float y, float lean)> section =
                [(-0.035f, -0.02f, -1), (-0.022f, 0.028f, -0.5f), (0.022f, 0.028f, 0.5f), (0.035f, -0.02f, 1)];
            Span<SheetCorner> corners = stackalloc SheetCorner[(lengths + 1) * section.Length];
            for (var i = 0; i <= lengths; i++)
                for (var j = 0; j < section.Length; j++)
                {
                    var x = Along(i);
                    corners[i * section.Length + j] = new(new(x, RidgeAt(x) + section[j].y, section[j].z),
                        new(0, 1, section[j].lean), Swatch.Wood);
                }
            shape.Sheet(section.Length, corners);
        }
    }

    /// <summary>A line along a roof: how far down its slope, 0 to 1, and how far above it.</summary>
    readonly record struct Row(float Down, float Above, Swatch Swatch, float Air = 1, bool IsEdge = false);
}
