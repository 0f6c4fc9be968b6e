namespace Varnhold;

/// <summary>Builds a mesh from flat faces that know which way they look.</summary>
/// <remarks>A vertex has its spring colour, with how open it lies as opacity. Its first texture coordinate is the swatch, for other seasons; the second one is below 0.1 for the flat sea.</remarks>
sealed class Sculpture
{
    public readonly Mesh mesh = new();

    /// <summary>Moves everything that is added.</summary>
    public Matrix4x4 matrix = Matrix4x4.Identity;

    public bool isEmpty => mesh.VertexCount == 0;

    /// <summary>Adds a flat, convex face.</summary>
    /// <param name="towards">Roughly where it looks: the order of its corners doesn't matter.</param>
    /// <param name="air">How open it lies, 0 to 1.</param>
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
        if (normal.Near(Vector3.Zero)) return;   // no wider than a line
        var isReversed = Vector3.Dot(normal, towards) < 0;
        if (isReversed) normal = -normal;
        normal = matrix.TransformVector(normal).Normalised();
        var first = mesh.VertexCount;
        for (var i = 0; i < corners.Length; i++)
            mesh.Add(new(matrix.TransformPoint(corners[i]), normal, new((float)swatch, 1), swatch.Colour().WithAlpha(airs[i]).ToBytes()));
        for (var i = 2; i < corners.Length; i++)
            if (isReversed) mesh.AddTriangle(first, first + i, first + i - 1);
            else mesh.AddTriangle(first, first + i - 1, first + i);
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
