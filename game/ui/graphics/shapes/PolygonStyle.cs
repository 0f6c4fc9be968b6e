namespace Varnhold.Skerrywar.UI;

/// <summary>How an outline becomes a coloured shape: rings along it, one around the other, and a middle that they may fill.</summary>
public sealed class PolygonStyle : DataAsset
{
    /// <summary>
    /// How a picture lies on the shape: over all of it, or running along the rim and back, once, twice or four times all the way round, or
    /// as often as keeps it in its own size.
    /// </summary>
    public enum BorderMode { Fill = 0, BorderFull = 1, BorderHalf = 2, BorderQuarters = 3, BorderTiled = 4 }

    /// <param name="scale">Where the ring lies: 0 is the middle of the shape, 1 its outline.</param>
    /// <param name="worldOffset">How far the ring lies outside of that, in units.</param>
    /// <param name="useBaseColor">How much of the graphic's own colour the ring takes.</param>
    /// <param name="v">How far up on the picture the ring lies, from 0 to 1.</param>
    public readonly record struct Segment(float scale, float worldOffset, float useBaseColor, Colour color, float v = 0);

    public BorderMode borderMode;
    public Colour color = Colour.White;

    /// <summary>The rings, the innermost first. If that one lies in the middle, the shape is filled.</summary>
    public Segment[] segments = [new(0, 0, 1, Colour.White), new(1, 0, 1, Colour.White)];

    /// <summary>How far the whole shape is moved, in units of the screen, also where it is mirrored.</summary>
    public Vector2 offset;

    /// <param name="outline">The outline, as <see cref="UiPolygon.BuildOutline"/> writes it.</param>
    /// <param name="scale2D">−1 for each direction in which the graphic is mirrored, otherwise 1.</param>
    public void BuildMesh(Mesh mesh, Mesh outline, Sprite? sprite, Rect place, Colour tint, Vector2 scale2D)
    {
        if (segments.Length == 0 || outline.VertexCount == 0) return;
        var (tinted, shift, uv) = (tint * color, scale2D * offset, sprite?.UvArea ?? new(0, 0, 1, 1));
        var isFilled = segments[0].scale == 0;
        var centre = mesh.VertexCount;
        if (isFilled) mesh.Add(new((place.Centre + shift).WithZ(), Vector3.UnitZ, uv.Centre, ColourOf(segments[0], tinted)));
        var (rings, first) = (segments.Length - (isFilled ? 1 : 0), mesh.VertexCount);
        var isBorder = sprite is not null && borderMode != BorderMode.Fill;
        var total = outline.Vertices[^1].Uv0.X;
        var repeats = borderMode switch
        {
            BorderMode.BorderHalf => 2,
            BorderMode.BorderQuarters => 4,
            BorderMode.BorderTiled when sprite is not null => Math.Max(1, MathF.Round(total / sprite.Area.Width / 2)),
            _ => 1,
        };
        var length = total / repeats / 2;    // of one picture; the next one runs back
        for (var i = 0; i < outline.VertexCount; i++)
        {
            var corner = outline.Vertices[i];
            if (isBorder && i > 0)
            {
                var before = outline.Vertices[i - 1];
                for (var turn = MathF.Floor(before.Uv0.X / length + 1); turn * length < corner.Uv0.X; turn++)
                {
                    var part = (turn * length - before.Uv0.X) / (corner.Uv0.X - before.Uv0.X);
                    AddColumn(Maths.Lerp(before.Position, corner.Position, part), Maths.Lerp(before.Normal, corner.Normal, part),
                        turn * length);
                }
            }
            AddColumn(corner.Position, corner.Normal, corner.Uv0.X);
        }

        void AddColumn(Vector3 rim, Vector3 mitre, float way)
        {
            var at = rim.XY() + shift;
            var seen = sprite is null ? new(way, 0) : isBorder ? uv.PointAt(new(Math.Abs(way / length % 2 - 1), 0))
                : uv.PointAt(Vector2.Clamp((at - place.Min) / place.Size, Vector2.Zero, Vector2.One));
            for (var ring = 0; ring < rings; ring++)
            {
                var segment = segments[^(rings - ring)];
                var corner = place.Centre * (1 - segment.scale) + at * segment.scale + mitre.XY() * segment.worldOffset;
                var up = new Vector2(0, segment.v * uv.Height);
                var last = mesh.Add(new(corner.WithZ(), Vector3.UnitZ, seen + up, ColourOf(segment, tinted)));
                var before = last - rings;
                if (before < first) continue;
                if (ring > 0)
                {
                    mesh.AddTriangle(last, before, before - 1);
                    mesh.AddTriangle(last - 1, last, before - 1);
                }
                else if (isFilled) mesh.AddTriangle(centre, last, before);
            }
        }
    }

    static Colour ColourOf(Segment segment, Colour tinted) =>
        Colour.Lerp(Colour.White, tinted, segment.useBaseColor).WithAlpha(tinted.A) * segment.color;
}
