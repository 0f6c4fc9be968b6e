namespace Varnhold.Skerrywar;

/// <summary>Builds a longship: a clinker hull with curled stems and shields along the rail, oars, and one sail.</summary>
/// <remarks>
/// The bow points along z, the water lies at y = 0 and the ship's middle at z = 0. The shader reads the colours from the last two texture
/// coordinates, blood from the red of the vertices, and from their opacity how much open sky they see.
/// </remarks>
sealed class LongshipShape(float halfWidth, float halfLength)
{
    /// <summary>Share of the hull's height where the lowest plank begins to stand out over the keel.</summary>
    const float garboard = 0.18f;

    /// <summary>Distance from one shield or oar to the next.</summary>
    const float gap = 0.178f;

    /// <summary>Height of the deck above the water.</summary>
    public const float deckHeight = 0.035f;

    /// <summary>Place of the mast, from the middle of the ship.</summary>
    const float mast = 0.02f;

    /// <summary>Colours of the planks, from the keel up.</summary>
    static readonly Colour[] planks =
        [Colour.Hex("4e3b35"), Colour.Hex("43332f"), Colour.Hex("4e3b35"), Colour.Hex("43332f"), Colour.Hex("6b4f42")];

    static readonly Colour inside = Colour.Hex("4a3831"), rail = Colour.Hex("84634e");
    static readonly Colour wood = Colour.Hex("8a6548"), rope = Colour.Hex("54403a");
    static readonly Colour[] boards = [Colour.Hex("8a6a52"), Colour.Hex("7b5d48")], shields = [Colour.Hex("3b3846"), Colour.Hex("66626f")];
    static readonly Colour[] cloth = [Colour.Hex("2a2a38"), Colour.Hex("34323f")];
    static readonly Colour accent = Colour.Hex("e4572e"), iron = Colour.Hex("93919c"), foam = Colour.Hex("f4f3e6");

    static readonly float[] sides = [-1, 1];

    public float half => halfLength * 1.2f + 0.12f;

    public float beam => halfWidth + 0.05f;

    /// <summary>Height of the rail above the water, where it is lowest.</summary>
    public float railHeight => 0.1f + 0.08f * halfLength;

    public float mastHeight => 0.72f + 0.72f * halfLength;

    /// <summary>Place where the sail hangs.</summary>
    public Vector3 yard => new(0, mastHeight * 0.94f, mast + 0.025f);

    float spread => halfWidth * 1.5f + 0.13f;

    // The hull's lines; u runs from the stern (−1) to the bow (1), v from the keel (0) to the rail (1)

    float Width(float u) => beam * MathF.Pow(Math.Max(0, 1 - MathF.Pow(Math.Abs(u), 2.7f)), 0.72f);

    float Sheer(float u) => railHeight + (0.1f + 0.1f * halfLength) * MathF.Pow(Math.Abs(u), 2.8f);

    float Keel(float u) => -0.09f + (0.09f + Sheer(1) * 0.62f) * MathF.Pow(Math.Abs(u), 7);

    Vector3 HullAt(float u, float v, float side)
    {
        var bulge = MathF.Pow(MathF.Sin(v * MathF.PI / 2), 0.75f);
        var width = Width(u) * (0.12f + 0.88f * bulge) * (0.9f + 0.1f * v);
        return new(side * width, Maths.Lerp(Keel(u), Sheer(u), MathF.Pow(v, 1.15f)), Along(u, v));
    }

    float Along(float u, float v) => u * half * (0.96f + 0.04f * v);

    /// <summary>Half the width of the floor, which is as wide as the hull is at the floor's height.</summary>
    public float FloorWidth(float z)
    {
        var u = z / half;
        var up = Math.Max(0, deckHeight - Keel(u)) / (Sheer(u) - Keel(u));
        return Math.Max(0.001f, HullAt(u, MathF.Pow(up, 1 / 1.15f), 1).X * 0.97f);
    }

    /// <summary>
    /// The pieces that a curve is made of. Ships are small on the screen, and a processor that paints takes long for a thousand triangles.
    /// </summary>
    static int Pieces(int most) => GraphicsTier.IsLowEndGraphics ? most * 2 / 3 : most;

    static float U(int step, int steps) => step / (float)steps * 2 - 1;

    /// <summary>All parts that neither move nor get stained.</summary>
    public Mesh Hull()
    {
        var mesh = new Mesh { Name = "Hull" };
        var frames = Pieces(18);
        foreach (var side in sides)
        {
            for (var i = 0; i < frames; i++) Frame(mesh, side, U(i, frames), U(i + 1, frames));
            Stem(mesh, side);
            Shields(mesh, side);
        }
        Beam(mesh, new(0, deckHeight, mast), new(0, mastHeight + 0.06f, mast), 0.016f, 0.016f, wood);
        var top = new Vector3(0, mastHeight + 0.03f, mast);
        foreach (var side in sides)
        {
            Rope(mesh, top, new(0, Sheer(1) + 0.04f, side * half * 0.96f));
            Rope(mesh, top, HullAt(-0.22f, 1, side));
        }
        return mesh;
    }

    /// <summary>Adds one short piece of a side: planks, their inner face, and the rail.</summary>
    void Frame(Mesh mesh, float side, float from, float to)
    {
        Vector3 lip = new(side * 0.011f, -0.004f, 0), thick = new(-side * 0.012f, 0, 0);
        Vector3 outer = new(side * 0.014f, 0, 0), up = new(0, 0.016f, 0);
        for (var k = 0; k < planks.Length; k++)
        {
            float low = k == 0 ? 0 : At(k), high = At(k + 1);
            Vector3 a = HullAt(from, low, side), b = HullAt(to, low, side), c = HullAt(to, high, side), d = HullAt(from, high, side);
            Face(mesh, planks[k], new(side, 0.1f, 0), [a + lip, b + lip, c, d], [0.95f, 0.95f, 0.72f, 0.72f]);
            Face(mesh, planks[k] * 0.8f, -Vector3.UnitY, [a + lip, b + lip, b, a], [0.5f, 0.5f, 0.4f, 0.4f]);
            if (Math.Max(c.Y, d.Y) < deckHeight) continue;    // under the floor
            Face(mesh, inside, new(-side, 0.4f, 0), [a + thick, b + thick, c + thick, d + thick], [0.45f, 0.45f, 0.85f, 0.85f]);
        }
        Vector3 r = HullAt(from, 1, side) + up, s = HullAt(to, 1, side) + up, below = outer - up * 1.6f;
        Face(mesh, rail, Vector3.UnitY, [r + outer, s + outer, s - outer * 1.4f, r - outer * 1.4f]);
        Face(mesh, rail * 0.88f, new(side, 0, 0), [r + below, s + below, s + outer, r + outer], [0.8f, 0.8f, 1, 1]);

        static float At(int plank) => garboard + (1 - garboard) * plank / planks.Length;
    }

    /// <summary>The floor and its benches, where blood is shed.</summary>
    public Mesh Floor()
    {
        const int columns = 6;
        var rows = Pieces(22);
        var mesh = new Mesh { Name = "Floor" };
        for (var i = 0; i < rows; i++)
        {
            float z = U(i, rows) * half * 0.86f, next = U(i + 1, rows) * half * 0.86f, a = FloorWidth(z), b = FloorWidth(next);
            for (var j = 0; j < columns; j++)
            {
                float x = U(j, columns), y = U(j + 1, columns), air = Math.Max(Math.Abs(x), Math.Abs(y)) > 0.9f ? 0.6f : 0.95f;
                Vector3 p = new(x * a, deckHeight, z), q = new(y * a, deckHeight, z);
                Vector3 r = new(y * b, deckHeight, next), s = new(x * b, deckHeight, next);
                Face(mesh, boards[j % 2], Vector3.UnitY, [p, q, r, s], [air, air, air, air]);
            }
        }
        var benches = Math.Max(2, Maths.Round(halfLength / 0.17f));
        for (var i = 0; i < benches; i++)
        {
            var z = Maths.Lerp(-halfLength, halfLength, (i + 0.5f) / benches);
            var end = new Vector3(FloorWidth(z) + 0.02f, 0, 0);
            var seat = new Vector3(0, deckHeight + 0.05f, z);
            Beam(mesh, seat - end, seat + end, 0.022f, 0.011f, rail);
        }
        return mesh;
    }

    /// <summary>A post that rises out of the keel and rolls up at its end.</summary>
    void Stem(Mesh mesh, float end)
    {
        const float wide = 0.017f;
        var curls = Pieces(11);
        var path = new List<(Vector2 At, float Thick)>();
        for (var u = 0.7f; u < 0.999f; u += 0.05f) path.Add((new(u * half * 0.96f, Keel(u)), 0.022f));
        for (var v = 0f; v <= 1; v += 0.25f) path.Add((new(Along(1, v), HullAt(1, v, 1).Y), 0.024f));

        float height = Sheer(1) + 0.13f + 0.16f * halfLength, curl = 0.045f + 0.035f * halfLength;
        Vector2 last = path[^1].At, tip = new(half * 1.05f + 0.03f, height);
        var knee = new Vector2(half * 1.05f + 0.02f, Maths.Lerp(Sheer(1), height, 0.5f));
        for (var i = 1; i <= 6; i++)
        {
            var t = i / 6f;
            path.Add((last * ((1 - t) * (1 - t)) + knee * (2 * t * (1 - t)) + tip * (t * t), 0.023f));
        }
        var centre = tip + new Vector2(-curl, 0.012f);
        for (var i = 1; i <= curls; i++)
        {
            var t = i / (float)curls;
            var (sin, cos) = MathF.SinCos(t * 4.6f);
            path.Add((centre + new Vector2(cos, sin) * curl * (1 - 0.62f * t), Maths.Lerp(0.022f, 0.012f, t)));
        }

        for (var i = 0; i + 1 < path.Count; i++)
        {
            Vector2 p = path[i].At, q = path[i + 1].At, along = q - p;
            var n = Across(i > 0 ? p - path[i - 1].At : along, along) * path[i].Thick;
            var m = Across(along, i + 2 < path.Count ? path[i + 2].At - q : along) * path[i + 1].Thick;
            var colour = i < 14 ? planks[^1] : rail;
            foreach (var x in (float[])[-wide, wide])
                Face(mesh, colour, new(x, 0, 0), [P(p - n, x), P(q - m, x), P(q + m, x), P(p + n, x)]);
            Face(mesh, rail, P(n, 0), [P(p + n, -wide), P(q + m, -wide), P(q + m, wide), P(p + n, wide)]);
            Face(mesh, rail * 0.9f, P(-n, 0), [P(p - n, -wide), P(q - m, -wide), P(q - m, wide), P(p - n, wide)]);
        }

        Vector3 P(Vector2 v, float x) => new(x, v.Y, end * v.X);

        static Vector2 Across(Vector2 before, Vector2 after)
        {
            var way = (before.Normalised() + after.Normalised()).Normalised();
            return new(-way.Y, way.X);
        }
    }

    void Shields(Mesh mesh, float side)
    {
        const float radius = 0.078f;
        var count = (int)(halfLength * 2 / gap);
        for (var i = 0; i < count; i++)
        {
            var u = (i - (count - 1) / 2f) * gap / half;
            var rim = HullAt(u, 1, side);
            var up = (rim - HullAt(u, 0.7f, side)).Normalised();
            var outwards = Vector3.Cross(up, Vector3.UnitZ);
            if (outwards.X * side < 0) outwards = -outwards;
            var middle = rim - up * 0.032f + outwards * 0.03f;
            Disc(mesh, middle, up, outwards, radius, iron);
            Disc(mesh, middle + outwards * 0.004f, up, outwards, radius * 0.8f, shields[(i + (side > 0 ? 1 : 0)) % 2]);
            Disc(mesh, middle + outwards * 0.008f, up, outwards, radius * 0.38f, accent);
        }
    }

    static void Disc(Mesh mesh, Vector3 middle, Vector3 up, Vector3 towards, float radius, Colour colour)
    {
        var corners = Pieces(12);
        Span<Vector3> rim = stackalloc Vector3[corners];
        for (var i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i / (float)corners * MathF.Tau);
            rim[i] = middle + (up * sin + Vector3.UnitZ * cos) * radius;
        }
        Face(mesh, colour, towards, rim);
    }

    /// <summary>
    /// The oars, as they lie in the water. The tangents of each say how it lies from where it rests on the rail, and on which side.
    /// </summary>
    public Mesh Oars()
    {
        var mesh = new Mesh { Name = "Oars" };
        var count = (int)(halfLength * 2 / gap) - 1;
        foreach (var side in sides)
            for (var i = 0; i < count; i++)
            {
                var rest = HullAt((i - (count - 1) / 2f) * gap / half, 0.93f, side);
                var grip = rest + new Vector3(-side * 0.08f, 0.05f, 0);
                var blade = new Vector3(rest.X + side * (0.3f + 0.05f * halfLength), -0.012f, rest.Z);
                var way = (blade - grip).Normalised();
                var first = mesh.VertexCount;
                Beam(mesh, grip, blade, 0.0085f, 0.0085f, wood);
                Beam(mesh, blade - way * 0.09f, blade + way * 0.02f, 0.024f, 0.005f, rail);
                foreach (ref var vertex in mesh.Vertices[first..]) vertex.Tangent = new(vertex.Position - rest, side);
            }
        return mesh;
    }

    /// <summary>
    /// The front of the sail, which hangs down from where its middle is fastened. The first texture coordinate says how far the wind moves
    /// it.
    /// </summary>
    public Mesh Sail()
    {
        const int columns = 14;
        var rows = Pieces(8);
        var mesh = new Mesh { Name = "Sail" };
        var drop = yard.Y - mastHeight * 0.41f;
        Beam(mesh, new(-spread * 1.08f, 0, 0), new(spread * 1.08f, 0, 0), 0.013f, 0.013f, wood);
        var first = mesh.VertexCount;
        for (var j = 0; j <= rows; j++)
            for (var i = 0; i < columns; i++)
                for (var k = 0; k < 2; k++)    // each strip has a colour of its own
                {
                    Vector3 across = Cloth(i + k + 1, j) - Cloth(i + k - 1, j), down = Cloth(i + k, j + 1) - Cloth(i + k, j - 1);
                    var normal = Vector3.Cross(across, down).Normalised();
                    if (normal.Z < 0) normal = -normal;
                    var panel = i / 2;
                    var lit = (normal * 0.55f + new Vector3(0, 0.85f, 0)).Normalised();    // cloth lets light through
                    var index = Add(mesh, Cloth(i + k, j), lit, panel == 3 ? accent : cloth[panel % 2], air: 1);
                    mesh.Vertices[index].Uv0.X = j / (float)rows;
                }
        for (var j = 0; j < rows; j++)
            for (var i = 0; i < columns; i++)
            {
                var a = first + (j * columns + i) * 2;
                var c = a + columns * 2;
                mesh.AddTriangle(a, a + 1, c + 1);
                mesh.AddTriangle(a, c + 1, c);
            }
        return mesh;

        Vector3 Cloth(int i, int j)
        {
            float x = U(i, columns), y = Math.Clamp(j / (float)rows, 0, 1);
            var belly = 0.17f * (0.5f + spread) * MathF.Sin(MathF.Pow(y, 0.75f) * MathF.PI * 0.86f + 0.06f) * (1 - 0.55f * x * x);
            return new(x * spread * (1 - 0.05f * y), Maths.Lerp(0, 0.045f * (1 - x * x) - drop, y), 0.015f + belly);
        }
    }

    /// <summary>The ropes that hold the sail's lower corners while it is set.</summary>
    public Mesh Sheets()
    {
        var mesh = new Mesh { Name = "Sheets" };
        foreach (var side in sides) Rope(mesh, new(side * spread * 0.95f, mastHeight * 0.41f, mast + 0.07f), HullAt(-0.3f, 1, side));
        return mesh;
    }

    /// <summary>A thin line of foam where the hull meets the water.</summary>
    public Mesh Foam()
    {
        const int steps = 26;
        var mesh = new Mesh { Name = "Foam" };
        foreach (var side in sides)
            for (var i = 1; i < steps; i++)
            {
                float u = U(i, steps), next = U(i + 1, steps);
                Vector3 a = Edge(u), b = Edge(next);
                Face(mesh, foam, Vector3.UnitY, [a, b, b + Thickness(next), a + Thickness(u)]);

                Vector3 Edge(float at) => new(side * (Width(at) * 0.86f + 0.006f), 0, at * half * 0.965f);

                Vector3 Thickness(float at) => new(side * (0.018f + 0.016f * Noise.At(at * 7 + side, halfLength)), 0, 0);
            }
        return mesh;
    }

    /// <summary>The ground on which the crew can stand. It is narrower towards the ends.</summary>
    public Mesh Deck()
    {
        const int rows = 6;
        var mesh = new Mesh { Name = "Deck" };
        for (var i = 0; i <= rows; i++)
        {
            var z = U(i, rows) * halfLength;
            var wide = i == rows / 2 ? halfWidth : Math.Min(halfWidth, FloorWidth(z));
            mesh.Add(new(new(-wide, 0, z)));
            mesh.Add(new(new(wide, 0, z)));
            if (i == 0) continue;
            var corner = i * 2 - 2;
            mesh.AddTriangle(corner, corner + 2, corner + 1);
            mesh.AddTriangle(corner + 1, corner + 2, corner + 3);
        }
        return mesh;
    }

    static void Rope(Mesh mesh, Vector3 from, Vector3 to) => Beam(mesh, from, to, 0.0028f, 0.0028f, rope);

    static void Beam(Mesh mesh, Vector3 from, Vector3 to, float wide, float thick, Colour colour)
    {
        var along = (to - from).Normalised();
        var right = Vector3.Cross(Math.Abs(along.Y) > 0.9f ? Vector3.UnitZ : Vector3.UnitY, along).Normalised();
        var up = Vector3.Cross(along, right).Normalised() * thick;
        right *= wide;
        foreach (var side in sides)
        {
            Side(right * side, up);
            Side(up * side, right);
            var end = side > 0 ? to : from;
            Face(mesh, colour, along * side, [end + right + up, end - right + up, end - right - up, end + right - up]);
        }

        void Side(Vector3 outwards, Vector3 across)
        {
            Vector3 a = from + outwards, b = to + outwards;
            Face(mesh, colour, outwards, [a + across, b + across, b - across, a - across]);
        }
    }

    /// <param name="towards">Roughly the direction that the face looks in, so that the order of its corners doesn't matter.</param>
    /// <param name="airs">How much open sky each corner sees, 0 to 1; 1 if nothing is given.</param>
    public static void Face(Mesh mesh, Colour colour, Vector3 towards, ReadOnlySpan<Vector3> corners, ReadOnlySpan<float> airs = default)
    {
        var normal = Vector3.Zero;
        for (var i = 2; i < corners.Length; i++) normal += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        var turned = Vector3.Dot(normal, towards) < 0;
        normal = (turned ? -normal : normal).Normalised();
        var first = mesh.VertexCount;
        for (var i = 0; i < corners.Length; i++) Add(mesh, corners[i], normal, colour, airs.IsEmpty ? 1 : airs[i]);
        for (var i = 2; i < corners.Length; i++)
            if (turned) mesh.AddTriangle(first, first + i, first + i - 1);
            else mesh.AddTriangle(first, first + i - 1, first + i);
    }

    static int Add(Mesh mesh, Vector3 position, Vector3 normal, Colour colour, float air) =>
        mesh.Add(new(position, normal, default, new Colour(0, 0, 0, air)) { Uv2 = new(colour.R, colour.G), Uv3 = new(colour.B, 0) });
}
