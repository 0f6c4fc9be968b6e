namespace Varnhold;

/// <summary>Builds a mesh from flat faces that know which way they look, and from soft sheets.</summary>
/// <remarks>
/// A vertex has its spring colour, with how open it lies as opacity. The first texture coordinates are its swatch, for
/// other seasons, and how much of that shows over the ground around it; the second one is below 0.1 for the flat sea. The
/// others say what may differ from one island to the next: see <see cref="Weathering"/>.
/// </remarks>
sealed class Sculpture
{
    public readonly Mesh mesh = new();

    /// <summary>The matrix that moves everything that is added.</summary>
    public Matrix4x4 matrix = Matrix4x4.Identity;

    public bool isEmpty => mesh.VertexCount == 0;

    /// <summary>Adds a flat face.</summary>
    /// <param name="towards">Roughly where the face looks: the order of its corners doesn't matter.</param>
    /// <param name="air">How open the face lies, 0 to 1.</param>
    public void Face(Swatch swatch, Vector3 towards, ReadOnlySpan<Vector3> corners, float air = 1)
    {
        Span<float> airs = stackalloc float[corners.Length];
        airs.Fill(air);
        Face(swatch, towards, corners, airs);
    }

    public void Face(Swatch swatch, Vector3 towards, ReadOnlySpan<Vector3> corners, ReadOnlySpan<float> airs)
    {
        var normal = Vector3.Zero;
        for (var i = 2; i < corners.Length; i++) normal += Vector3.Cross(corners[i - 1] - corners[0], corners[i] - corners[0]);
        normal = normal.Normalised();
        if (normal.Near(Vector3.Zero)) return;   // the face is no wider than a line
        var isReversed = Vector3.Dot(normal, towards) < 0;
        var front = matrix.TransformVector(isReversed ? -normal : normal).Normalised();
        var first = mesh.VertexCount;
        for (var i = 0; i < corners.Length; i++)
            mesh.Add(new(matrix.TransformPoint(corners[i]), front, new((float)swatch, 1), swatch.Colour().WithAlpha(airs[i]).ToBytes()));
        Cut(corners, normal, first, isReversed);
    }

    /// <summary>
    /// Cuts a face into triangles, of which the narrowest is as wide as possible: so none is folded over where the face
    /// bends inwards, and none is a mere line where corners lie on a straight side.
    /// </summary>
    void Cut(ReadOnlySpan<Vector3> corners, Vector3 normal, int first, bool isReversed)
    {
        // The best for each run of corners, from the short ones to the whole, and the corner that its last triangle leads to
        var count = corners.Length;
        Span<float> width = stackalloc float[count * count];
        Span<int> tip = stackalloc int[count * count];
        width.Fill(float.PositiveInfinity);
        for (var length = 2; length < count; length++)
        {
            for (var from = 0; from + length < count; from++)
            {
                var run = from * count + from + length;
                width[run] = float.NegativeInfinity;
                for (var k = from + 1; k < from + length; k++)
                {
                    var narrowest = Math.Min(Width(corners[from], corners[k], corners[from + length], normal),
                        Math.Min(width[from * count + k], width[k * count + from + length]));
                    if (narrowest <= width[run]) continue;
                    width[run] = narrowest;
                    tip[run] = k;
                }
            }
        }
        Add(0, count - 1, tip);

        void Add(int from, int to, ReadOnlySpan<int> tip)
        {
            if (to - from < 2) return;
            var k = tip[from * count + to];
            if (isReversed) mesh.AddTriangle(first + from, first + to, first + k);
            else mesh.AddTriangle(first + from, first + k, first + to);
            Add(from, k, tip);
            Add(k, to, tip);
        }
    }

    /// <summary>How far the nearest corner of a triangle is from the opposite side; below 0 if it is folded over.</summary>
    static float Width(Vector3 a, Vector3 b, Vector3 c, Vector3 normal)
    {
        var longest = Math.Max(Vector3.Distance(a, b), Math.Max(Vector3.Distance(b, c), Vector3.Distance(c, a)));
        return Vector3.Dot(Vector3.Cross(b - a, c - a), normal) / longest;
    }

    /// <summary>Adds a soft surface over rows of so many corners each.</summary>
    public void Sheet(int width, ReadOnlySpan<SheetCorner> corners)
    {
        var first = mesh.VertexCount;
        foreach (ref readonly var corner in corners)
        {
            var normal = matrix.TransformVector(corner.Normal).Normalised();
            mesh.Add(new(matrix.TransformPoint(corner.Place), normal, new((float)corner.Swatch, corner.Cover),
                corner.Swatch.Colour().WithAlpha(corner.Air).ToBytes())
            {
                Uv1 = corner.ToColumn, Uv2 = corner.Push, Uv3 = new(corner.Hang, corner.Ebb),
            });
        }
        for (var i = 0; i + width < corners.Length; i++)
        {
            if (i % width == width - 1) continue;
            Triangle(first + i, first + i + 1, first + i + width);
            Triangle(first + i + 1, first + i + width + 1, first + i + width);
        }
    }

    /// <summary>Adds a triangle that looks where its corners do.</summary>
    void Triangle(int a, int b, int c)
    {
        Vertex first = mesh.Vertices[a], second = mesh.Vertices[b], third = mesh.Vertices[c];
        var across = Vector3.Cross(second.Position - first.Position, third.Position - first.Position);
        if (Vector3.Dot(across, first.Normal + second.Normal + third.Normal) < 0) mesh.AddTriangle(a, c, b);
        else mesh.AddTriangle(a, b, c);
    }

    /// <summary>Adds a box without its floor.</summary>
    public void Box(Swatch side, Swatch top, Vector3 min, Vector3 max, float airAtFoot = 0.7f)
    {
        Vector3 a = min, b = new(max.X, min.Y, min.Z), c = new(max.X, min.Y, max.Z), d = new(min.X, min.Y, max.Z);
        var up = new Vector3(0, max.Y - min.Y, 0);
        Side(a, b, -Vector3.UnitZ);
        Side(b, c, Vector3.UnitX);
        Side(c, d, Vector3.UnitZ);
        Side(d, a, -Vector3.UnitX);
        Face(top, Vector3.UnitY, [a + up, b + up, c + up, d + up]);

        void Side(Vector3 from, Vector3 to, Vector3 towards) =>
            Face(side, towards, [from, to, to + up, from + up], [airAtFoot, airAtFoot, 1, 1]);
    }

    /// <summary>Adds a six-sided column of stone, slightly narrower at its top.</summary>
    public void Column(Swatch side, Swatch top, Vector3 foot, float radius, float height, float turn = 0)
    {
        Span<Vector3> cap = stackalloc Vector3[6];
        for (var i = 0; i < 6; i++) cap[i] = foot + Rim(i, radius * 0.9f) + new Vector3(0, height, 0);
        for (var i = 0; i < 6; i++)
        {
            var next = (i + 1) % 6;
            Face(side, Rim(i, 1) + Rim(next, 1), [foot + Rim(i, radius), foot + Rim(next, radius), cap[next], cap[i]], [0.6f, 0.6f, 1, 1]);
        }
        Face(top, Vector3.UnitY, cap);

        Vector3 Rim(int i, float at)
        {
            var (sin, cos) = MathF.SinCos((i / 6f + turn) * MathF.Tau);
            return new(sin * at, 0, cos * at);
        }
    }
}

/// <summary>A corner of a soft surface.</summary>
readonly record struct SheetCorner(Vector3 Place, Vector3 Normal, Swatch Swatch, float Air = 1)
{
    /// <summary>How much of the corner's own colour shows over the grass around it.</summary>
    public float Cover { get; init; } = 1;

    /// <summary>
    /// For a column of rock: the way to its middle, and the way it goes when the column stands out. Both as seen from above.
    /// </summary>
    public Vector2 ToColumn { get; init; }
    public Vector2 Push { get; init; }

    /// <summary>How far the corner may hang down, at the rims of turf and, in longer waves, on beaches.</summary>
    public float Hang { get; init; }
    public float Ebb { get; init; }
}
