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
        var rings = segments.AsSpan(isFilled ? 1 : 0);
        var total = outline.Vertices[^1].Uv0.X;
        var repeats = borderMode switch
        {
            BorderMode.BorderHalf => 2,
            BorderMode.BorderQuarters => 4,
            BorderMode.BorderTiled when sprite is not null => Math.Max(1, MathF.Round(total / sprite.Area.Width / 2)),
            _ => 1,
        };
        for (var i = 0; i < outline.VertexCount; i++)
        {
            var (at, along) = (outline.Vertices[i].Position.XY() + shift, outline.Vertices[i].Uv0);
            if (sprite is not null) along = borderMode == BorderMode.Fill
                ? uv.PointAt(Vector2.Clamp((at - place.Min) / place.Size, Vector2.Zero, Vector2.One))
                : uv.PointAt(new(Math.Abs(repeats * along.X / total * 2 % 2 - 1), 0));
            for (var ring = 0; ring < rings.Length; ring++)
            {
                var segment = rings[ring];
                var corner = place.Centre * (1 - segment.scale) + at * segment.scale
                    + outline.Vertices[i].Normal.XY() * segment.worldOffset;
                var seen = along with { Y = along.Y + segment.v * uv.Height };
                var last = mesh.Add(new(corner.WithZ(), Vector3.UnitZ, seen, ColourOf(segment, tinted)));
                var before = last - rings.Length;
                if (i == 0) continue;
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
