using System.Runtime.CompilerServices;

namespace Varnhold.Skerrywar;

/// <summary>Builds a skerry: stone columns in the sea, turf on top of them, and a pine bent by the wind.</summary>
/// <remarks>
/// Everything is one soft cap on upright strokes. In each corner of the mesh the colour's opacity says how much open sky it sees (1 in the
/// free air, less in nooks), and uv1.x how much of the sun the rest of the skerry keeps off.
/// </remarks>
sealed class SkerryShape(Mood mood, Chance chance)
{
    /// <summary>One ring of a shape that is built up around an upright axis.</summary>
    readonly record struct Ring(float Scale, float Y, Colour Colour, float Air = 1);

    /// <summary>An upright solid that keeps the sun off others.</summary>
    readonly record struct Blocker(Vector2 Middle, Vector2 Radius, float From, float To);

    /// <summary>The material that the skerry's meshes are drawn with.</summary>
    public static Material Material { get; } = new Material(Shader.Named("lit"), "Skerry").With("_Shadowed", 1);

    static readonly Colour stem = Colour.Hex("6a5147");

    readonly Mesh mesh = new() { Name = "Skerry" };
    readonly List<Blocker> blockers = [];

    /// <summary>The mesh in the light of the mood, for an object turned by <paramref name="yaw"/> degrees.</summary>
    public Mesh Finish(float yaw)
    {
        mesh.ComputeNormals();
        var sun = Vector3.Transform(mood.TowardsSun.Normalised(), Maths.Euler(0, -yaw, 0));
        foreach (ref var vertex in mesh.Vertices) vertex.Uv1 = new(ShadowAt(vertex.Position + vertex.Normal * 0.04f, sun), 0);
        return mesh;
    }

    /// <summary>
    /// How much of the sun is kept off a point. Flat things are tested where the ray passes their middle height, high ones where it passes
    /// closest to them.
    /// </summary>
    /// <remarks>This runs a million times while the program starts, before the runtime would get round to optimising it.</remarks>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    float ShadowAt(Vector3 from, Vector3 sun)
    {
        const float soft = 0.12f;
        var plan = new Vector2(sun.X, sun.Z);
        var light = 1f;
        foreach (var blocker in blockers)
        {
            var middle = (blocker.From + blocker.To) / 2;
            var isFlat = blocker.To - blocker.From < blocker.Radius.X;
            var start = new Vector2(from.X, from.Z) - blocker.Middle;
            var t = isFlat ? (middle - from.Y) / sun.Y : -Vector2.Dot(start, plan) / plan.LengthSquared();
            if (t <= 0) continue;
            var aside = ((start + plan * t) / blocker.Radius).Length();
            var height = from.Y + sun.Y * t;
            var hit = 1 - Maths.SmoothStep(0.75f, 1.1f, aside);
            if (!isFlat) hit *= 1 - Maths.SmoothStep(blocker.To - soft, blocker.To, height);
            light *= 1 - hit;
            if (light < 0.01f) break;
        }
        return 1 - light;
    }

    /// <summary>
    /// Adds a stone column: six flat sides, each in a tone of its own, a bevelled head, and a line of foam around the foot.
    /// </summary>
    /// <param name="around">Height of the other columns at a place: the feet between them get little light.</param>
    public void AddColumn(Vector2 at, float radius, float height, Func<Vector2, float> around)
    {
        const int sides = 6;
        const float foot = -0.3f, foamHeight = 0.004f, wetTo = 0.16f, bevel = 0.022f;
        var (light, middle, dark, wet) = (mood.Cliff[0], mood.Cliff[1], mood.Cliff[2], mood.Cliff[3]);
        var top = Colour.Lerp(middle, light, chance.Float(0.5f, 1));
        var shoulder = height - bevel;
        blockers.Add(new(at, new(radius), 0, height));
        var outline = new Vector2[sides];
        var foamEdge = new Vector2[sides];   // the foam is wide here and thin there
        for (var i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i * 60 + 30 + chance.Float(-9, 9)) * Maths.DegreesToRadians);
            outline[i] = new Vector2(cos, sin) * radius * chance.Float(1.04f, 1.14f);
            foamEdge[i] = outline[i] * (1 + chance.Float(0.03f, 0.35f));
        }
        for (var i = 0; i < sides; i++)
        {
            var next = (i + 1) % sides;
            var (a, b) = (outline[i], outline[next]);
            var nook = around(at + (a + b) * 0.95f);
            var luck = chance.Float();
            var tone = luck < 0.36f ? middle : luck < 0.72f ? light : dark;
            AddSide(foot, Math.Min(wetTo, shoulder), wet, wet);
            if (shoulder > wetTo) AddSide(wetTo, Math.Min(wetTo + 0.12f, shoulder), wet, tone);
            for (var y = wetTo + 0.12f; y < shoulder; y += 0.35f) AddSide(y, Math.Min(y + 0.35f, shoulder), tone, tone);
            mesh.AddQuad(Corner(a, shoulder, top), Corner(a * 0.9f, height, top), Corner(b * 0.9f, height, top), Corner(b, shoulder, top));
            var centre = mesh.Add(Corner(default, height, top));
            mesh.AddTriangle(centre, mesh.Add(Corner(b * 0.9f, height, top)), mesh.Add(Corner(a * 0.9f, height, top)));
            mesh.AddQuad(Corner(a, foamHeight, mood.Foam), Corner(b, foamHeight, mood.Foam),
                Corner(foamEdge[next], foamHeight, mood.Foam), Corner(foamEdge[i], foamHeight, mood.Foam));

            void AddSide(float from, float to, Colour below, Colour above)
            {
                var (dim, bright) = (below.WithAlpha(Air(from)), above.WithAlpha(Air(to)));
                mesh.AddQuad(Corner(a, from, dim), Corner(a, to, bright), Corner(b, to, bright), Corner(b, from, dim));
            }

            float Air(float y) => 0.4f + 0.6f * Maths.SmoothStep(nook - 0.2f, nook + 0.4f, y);
        }

        Vertex Corner(Vector2 p, float y, Colour colour) => new(new(at.X + p.X, y, at.Y + p.Y), default, default, colour);
    }

    /// <summary>Adds turf: a soft cap that hangs a little over the stones below it.</summary>
    public void AddTurf(Vector3 at, Vector2 size)
    {
        var phase = chance.Float(0, 6);
        blockers.Add(new(new(at.X, at.Z), size, at.Y - 0.17f, at.Y));
        AddLoft(at, 48, angle => size * (1 + 0.07f * MathF.Sin(angle * 2 + phase)
            + 0.06f * MathF.Sin(angle * 3 - phase) + 0.035f * MathF.Sin(angle * 5 + phase)),
        [
            new(0.8f, -0.16f, mood.Soil, 0.3f),
            new(0.95f, -0.17f, mood.Soil, 0.5f), new(0.99f, -0.13f, mood.GrassSide, 0.8f),
            new(1, -0.06f, mood.GrassSide), new(0.985f, -0.02f, mood.GrassRim),
            new(0.95f, 0, mood.GrassRim), new(0.86f, 0.012f, mood.Grass), new(0.72f, 0.02f, mood.Grass),
            new(0.58f, 0.028f, mood.Grass), new(0.44f, 0.034f, mood.Grass),
            new(0.3f, 0.038f, mood.Grass), new(0.16f, 0.04f, mood.Grass), new(0, 0.04f, mood.Grass),
        ], wavyRings: 3);
    }

    /// <summary>Adds small flowers in the grass, in groups.</summary>
    public void AddFlowers(Vector3 at, Vector2 size, int groups)
    {
        for (var group = 0; group < groups; group++)
        {
            var middle = chance.InUnitDisc() * size;
            var colour = chance.Bool() ? Colour.Hex("f6f0e0") : Colour.Hex("ffd56e");
            for (var i = chance.Int(3, 7); i > 0; i--)
            {
                var place = middle + chance.InUnitDisc() * 0.11f;
                AddLoft(at + new Vector3(place.X, 0, place.Y), 5, _ => new(0.016f),
                    [new(1, 0, colour), new(1, 0.014f, colour), new(0, 0.018f, colour)]);
            }
        }
    }

    /// <summary>Adds a tree: flat pads on a stem that leans with the wind.</summary>
    /// <param name="lean">How far the top is moved aside, as a part of the height.</param>
    public void AddTree(Vector3 at, float height, Vector2 lean, Colour padBelow, Colour padAbove, int padCount = 3)
    {
        const int stemRings = 9;
        var rings = new Ring[stemRings];
        for (var i = 0; i < stemRings; i++)
            rings[i] = new(1 - 0.6f * i / (stemRings - 1), height * 0.93f * i / (stemRings - 1), stem, i == 0 ? 0.5f : 0.85f);
        AddLoft(at, 8, _ => new(0.042f * height), rings, Bend);
        for (var i = 0; i < padCount; i++)
        {
            var up = height * (0.47f + 0.48f * i / (padCount - 1));
            var radius = height * Maths.Lerp(0.4f, 0.2f, i / (padCount - 1f)) * chance.Float(0.92f, 1.06f);
            var thick = radius * 0.34f;
            var phase = chance.Float(0, 6);
            var aside = Bend(up) + chance.OnUnitCircle() * radius * 0.15f;
            var middle = at + new Vector3(aside.X, up, aside.Y);
            blockers.Add(new(new(middle.X, middle.Z), new(radius), middle.Y, middle.Y + thick * 0.4f));
            AddLoft(middle, 30, angle => new Vector2(radius) * (1 + 0.1f * MathF.Sin(angle * 2 + phase) + 0.05f * MathF.Sin(angle * 5)),
            [
                new(0, -thick * 0.1f, padBelow, 0.4f), new(0.8f, -thick * 0.14f, padBelow, 0.5f), new(0.97f, 0, padBelow, 0.75f),
                new(1, thick * 0.16f, Colour.Lerp(padBelow, padAbove, 0.3f)),
                new(0.93f, thick * 0.45f, Colour.Lerp(padBelow, padAbove, 0.75f)),
                new(0.7f, thick * 0.74f, padAbove), new(0.35f, thick * 0.94f, padAbove), new(0, thick, padAbove),
            ]);
        }

        Vector2 Bend(float y) => lean * height * MathF.Pow(y / height, 1.7f);
    }

    /// <summary>Joins rings around an upright axis, from the lowest to the highest, into one smooth skin.</summary>
    /// <param name="reach">Half the size of the whole in each direction.</param>
    /// <param name="bend">How far a ring is moved aside at each height.</param>
    /// <param name="wavyRings">How many of the lowest rings hang down unevenly.</param>
    void AddLoft(Vector3 at, int corners, Func<float, Vector2> reach,
        ReadOnlySpan<Ring> rings, Func<float, Vector2>? bend = null, int wavyRings = 0)
    {
        var first = mesh.VertexCount;
        for (var r = 0; r < rings.Length; r++)
            for (var i = 0; i < corners; i++)
            {
                var angle = i * MathF.Tau / corners;
                var (sin, cos) = MathF.SinCos(angle);
                var plan = new Vector2(cos, sin) * reach(angle) * rings[r].Scale + (bend?.Invoke(rings[r].Y) ?? default);
                var hang = r < wavyRings ? 0.025f * MathF.Sin(angle * 8) + 0.02f * MathF.Sin(angle * 13) : 0;
                mesh.Add(new(at + new Vector3(plan.X, rings[r].Y + hang, plan.Y), default, default,
                    Patchy(rings[r].Colour, at + new Vector3(plan.X, 0, plan.Y)).WithAlpha(rings[r].Air)));
            }
        for (var r = 1; r < rings.Length; r++)
            for (var i = 0; i < corners; i++)
            {
                int a = first + (r - 1) * corners + i, b = first + (r - 1) * corners + (i + 1) % corners;
                mesh.AddTriangle(a, a + corners, b + corners);
                mesh.AddTriangle(a, b + corners, b);
            }
    }

    /// <summary>Varies a colour from place to place, since nothing that grows has one colour all over.</summary>
    static Colour Patchy(Colour colour, Vector3 at)
    {
        var patch = Noise.At(at.X * 2.3f + 9, at.Z * 3.1f + 4) - 0.5f;
        return new(colour.R * (1 + 0.3f * patch), colour.G * (1 + 0.1f * patch), colour.B * (1 - 0.12f * patch));
    }
}
