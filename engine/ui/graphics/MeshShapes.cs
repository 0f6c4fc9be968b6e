namespace Engine;

/// <summary>Plain shapes for graphics to fill in.</summary>
public static class MeshShapes
{
    /// <summary>A hidden part is left out of a box from this width and height on.</summary>
    const float leastHidden = 100;

    /// <summary>Four vertices: lower left, upper left, upper right, lower right.</summary>
    /// <param name="uv">The part of the texture that the rectangle shows.</param>
    public static void AddRectangle(this Mesh mesh, Rect area, Rect uv, Colour32 colour)
    {
        var first = mesh.VertexCount;
        var corners = mesh.AddVertices(4);
        corners[0] = Corner(area, uv, colour, new(0, 0));
        corners[1] = Corner(area, uv, colour, new(0, 1));
        corners[2] = Corner(area, uv, colour, new(1, 1));
        corners[3] = Corner(area, uv, colour, new(1, 0));
        mesh.AddTriangle(first, first + 1, first + 2);
        mesh.AddTriangle(first, first + 2, first + 3);
    }

    /// <summary>Adds the part of a rectangle that a clock's hand sweeps over, from the top.</summary>
    /// <param name="turn">1 is all the way round.</param>
    public static void AddWedge(this Mesh mesh, Rect area, Rect uv, Colour32 colour, float turn, bool counterClockwise = false)
    {
        // The corners lie an eighth of a turn beside the middles of the sides, in steps of a quarter.
        ReadOnlySpan<Vector2> corners = [new(1, 1), new(1, 0), new(0, 0), new(0, 1)];
        if (turn <= 0) return;
        var centre = mesh.Add(Corner(area, uv, colour, new(0.5f)));
        var last = mesh.Add(Corner(area, uv, colour, new(0.5f, 1)));
        for (var i = 0; i < 4 && turn > 0.125f + i * 0.25f; i++) Next(corners[i]);
        Next(EdgeAt(turn));

        void Next(Vector2 at)
        {
            var next = mesh.Add(Corner(area, uv, colour, counterClockwise ? new(1 - at.X, at.Y) : at));
            if (counterClockwise) mesh.AddTriangle(centre, next, last);
            else mesh.AddTriangle(centre, last, next);
            last = next;
        }
    }

    /// <summary>Where the hand crosses the edge of a square from (0, 0) to (1, 1).</summary>
    static Vector2 EdgeAt(float turn)
    {
        var (sin, cos) = MathF.SinCos(Math.Min(turn, 1) * MathF.Tau);
        return new Vector2(sin, cos) / Math.Max(Math.Abs(sin), Math.Abs(cos)) * 0.5f + new Vector2(0.5f);
    }

    /// <summary>
    /// A box with round corners, for the material <see cref="RoundedBox.Shape"/>: one rectangle that its pixels are cut out of, so it is
    /// sharp at any size.
    /// </summary>
    /// <param name="radius">Radius of the corners; at most half the shorter side.</param>
    /// <param name="line">Draws only a line of this width along the inside of the rim.</param>
    /// <param name="blur">Standard deviation of a soft rim.</param>
    /// <param name="depth">How far the box goes on downwards, times the graphic's height. A box with a soft rim is moved down by that
    /// instead.</param>
    /// <param name="sweep">How much of the box is seen, clockwise from the top: 1 is all.</param>
    /// <param name="upTo">Where the box ends on the right, cut straight; as a part of its width.</param>
    /// <param name="hidden">A part that can't be seen anyway. Left out if it is large, as the inside of a line is: it costs time.</param>
    public static void AddRoundedBox(
        this Mesh mesh, Rect area, float radius, Colour colour, float line = 0,
        float blur = 0, float depth = 0, float sweep = 1, float upTo = 1, Rect hidden = default)
    {
        const float smoothing = 3, mostHeight = 2;   // room for the half pixel around the rim, and for graphics that are raised
        if (colour.A <= 0 || area.Width <= 0 || area.Height <= 0 || sweep <= 0 || upTo <= 0) return;
        var (centre, half) = (area.Centre, area.Size / 2);
        var margin = blur > 0 ? blur * 3 : smoothing;
        Vector2 min = area.Min - new Vector2(margin, margin + depth * mostHeight), max = area.Max + new Vector2(margin);
        if (upTo < 1) max.X = area.X + area.Width * upTo;

        var first = mesh.VertexCount;
        if (line > 0) hidden = Inside(area, radius, line + 2 * smoothing);
        if (hidden is { Width: > leastHidden, Height: > leastHidden } && upTo >= 1)
        {
            AddPart(min, new(hidden.X, max.Y));
            AddPart(new(hidden.Max.X, min.Y), max);
            AddPart(new(hidden.X, min.Y), new(hidden.Max.X, hidden.Y));
            AddPart(new(hidden.X, hidden.Max.Y), new(hidden.Max.X, max.Y));
        }
        else AddPart(min, max);
        foreach (ref var vertex in mesh.Vertices[first..])
        {
            vertex.Tangent = new(0, 0, depth, sweep);
            vertex.Uv1 = half;
            vertex.Uv2 = new(Math.Clamp(radius, 0, Math.Min(half.X, half.Y)), blur);
            vertex.Uv3 = new(line, 0);
        }

        void AddPart(Vector2 from, Vector2 to) =>
            mesh.AddRectangle(Rect.Between(from, to), Rect.Between(from - centre, to - centre), colour);
    }

    /// <summary>A rectangle that lies wholly in a box with round corners, and keeps away from its rim.</summary>
    internal static Rect Inside(Rect box, float radius, float away) =>
        box.Grown(-away - (1 - MathF.Sqrt(0.5f)) * Math.Clamp(radius, 0, Math.Min(box.Width, box.Height) / 2));

    /// <summary>Adds finished vertices, with triangles that count from the first of them.</summary>
    public static void Append(this Mesh mesh, ReadOnlySpan<Vertex> vertices, ReadOnlySpan<int> indices)
    {
        var first = mesh.VertexCount;
        vertices.CopyTo(mesh.AddVertices(vertices.Length));
        var added = mesh.AddIndices(indices.Length);
        for (var i = 0; i < added.Length; i++) added[i] = indices[i] + first;
    }

    static Vertex Corner(Rect area, Rect uv, Colour32 colour, Vector2 at) =>
        new(new(area.PointAt(at), 0), Vector3.UnitZ, uv.PointAt(at), colour);
}
