namespace Varnhold.Skerrywar;

/// <summary>A line with an arrow's head, to be drawn with an edge of ink.</summary>
/// <param name="dash">Length of the line's dashes; 0 for a whole line.</param>
public readonly record struct AimStroke(float width, float headWidth, float headLength, float edge, float dash = 0, float gap = 0)
{
    /// <summary>Distance between two points at which the line may bend.</summary>
    const float piece = 0.08f;

    static readonly Colour32 lamp = Colour.Hex("f3a32b"), ink = Colour.Hex("1d2b36");

    /// <summary>Adds the part of the line between two distances from its start.</summary>
    /// <param name="towardsViewer">The direction towards the viewer; the line's flat side faces it.</param>
    public void Draw(Mesh mesh, ReadOnlySpan<Vector3> line, Vector3 towardsViewer, float from, float to)
    {
        if (to - from < edge) return;
        Draw(mesh, line, towardsViewer, from, to, edge, ink);
        Draw(mesh, line, towardsViewer, from, to, 0, lamp);
    }

    void Draw(Mesh mesh, ReadOnlySpan<Vector3> line, Vector3 towardsViewer, float from, float to, float grown, Colour32 colour)
    {
        var neck = to - headLength;
        if (dash == 0) Body(mesh, line, towardsViewer, from - grown, neck, width / 2 + grown, colour);
        else
            for (var start = from; start < neck - gap; start += dash + gap)
                Body(mesh, line, towardsViewer, start - grown, Math.Min(start + dash, neck) + grown, width / 2 + grown, colour);

        var (back, aside) = At(line, towardsViewer, neck - grown);
        var ahead = (At(line, towardsViewer, to).point - back).Normalised();
        aside *= headWidth / 2 + grown * 2;
        var first = mesh.VertexCount;
        mesh.Add(new(back - aside) { Colour = colour });
        mesh.Add(new(back + ahead * (headLength + grown * 3)) { Colour = colour });
        mesh.Add(new(back + aside) { Colour = colour });
        mesh.AddTriangle(first, first + 1, first + 2);
    }

    static void Body(Mesh mesh, ReadOnlySpan<Vector3> line, Vector3 towardsViewer, float from, float to, float half, Colour32 colour)
    {
        if (to <= from) return;
        var pieces = (int)MathF.Ceiling((to - from) / piece);
        for (var i = 0; i <= pieces; i++)
        {
            var (point, aside) = At(line, towardsViewer, Maths.Lerp(from, to, i / (float)pieces));
            mesh.Add(new(point - aside * half) { Colour = colour });
            mesh.Add(new(point + aside * half) { Colour = colour });
            if (i == 0) continue;
            var last = mesh.VertexCount - 4;
            mesh.AddTriangle(last, last + 2, last + 1);
            mesh.AddTriangle(last + 1, last + 2, last + 3);
        }
    }

    /// <summary>A point of the line, also before its start and after its end, and the direction to its side there.</summary>
    static (Vector3 point, Vector3 aside) At(ReadOnlySpan<Vector3> line, Vector3 towardsViewer, float distance)
    {
        for (var i = 1; ; i++)
        {
            var way = line[i] - line[i - 1];
            var length = way.Length();
            if (distance > length && i < line.Length - 1)
            {
                distance -= length;
                continue;
            }
            way = way.Normalised();
            return (line[i - 1] + way * distance, Vector3.Cross(towardsViewer, way).Normalised());
        }
    }

    public static float LengthOf(ReadOnlySpan<Vector3> line)
    {
        var length = 0f;
        for (var i = 1; i < line.Length; i++) length += Vector3.Distance(line[i - 1], line[i]);
        return length;
    }

    /// <summary>Adds a ring that lies on the ground.</summary>
    public static void DrawRing(Mesh mesh, Vector3 centre, float radius, float width, float edge)
    {
        if (edge > 0) Ring(mesh, centre, radius, width / 2 + edge, ink);
        Ring(mesh, centre, radius, width / 2, lamp);
    }

    static void Ring(Mesh mesh, Vector3 centre, float radius, float half, Colour32 colour)
    {
        const int parts = 48;
        var first = mesh.VertexCount;
        for (var i = 0; i <= parts; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / parts);
            var way = new Vector3(sin, 0, cos);
            mesh.Add(new(centre + way * (radius - half)) { Colour = colour });
            mesh.Add(new(centre + way * (radius + half)) { Colour = colour });
            if (i == 0) continue;
            var last = first + 2 * i - 2;
            mesh.AddTriangle(last, last + 1, last + 2);
            mesh.AddTriangle(last + 1, last + 3, last + 2);
        }
    }
}
