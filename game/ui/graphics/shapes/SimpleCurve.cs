namespace Varnhold.Skerrywar.UI;

/// <summary>A ribbon of even width along soft bends, which can tie two widgets together. Its picture is repeated on the way.</summary>
public sealed class SimpleCurve : SpriteGraphic
{
    /// <summary>Length of one repetition of a ribbon without a picture, and of the straight pieces that a bend is made of.</summary>
    const float plainTile = 100, pieceLength = 10;

    /// <summary>A place on a rectangle, and how the ribbon goes through it.</summary>
    /// <param name="pivot">The place, in parts of the rectangle.</param>
    /// <param name="offset">Distance from that place, in units.</param>
    /// <param name="tangent">Direction in which the ribbon leaves the place; its length tells how far the ribbon is drawn that way.</param>
    /// <param name="rt">The rectangle. Without one it is the curve's own.</param>
    public record struct Point(Vector2 pivot, Vector2 offset, Vector2 tangent, RectTransform? rt = null)
    {
        /// <summary>Place and tangent in the space of the curve.</summary>
        public readonly (Vector2 position, Vector2 tangent) Resolve(RectTransform reference)
        {
            var element = rt.Alive() ?? reference;
            var position = element.Rect.PointAt(pivot) + offset;
            if (element == reference) return (position, tangent);
            var (place, way) = (element.TransformPoint(position.WithZ()), element.TransformVector(tangent.WithZ()));
            return (reference.InverseTransformPoint(place).XY(), reference.InverseTransformVector(way).XY());
        }
    }

    /// <summary>
    /// The points that the ribbon runs through. After a change, or when a rectangle has moved, call
    /// <see cref="Graphic.MarkVerticesDirty"/>.
    /// </summary>
    public List<Point> points = [new(Vector2.Zero, default, Vector2.UnitX), new(Vector2.One, default, -Vector2.UnitX)];

    public float width
    {
        get;
        set => Write(ref field, value);
    } = 10;

    /// <summary>Writes the ribbon piece by piece, and knows how far its texture has run.</summary>
    ref struct Run(Mesh mesh, Rect uv, int slices)
    {
        int slice;

        public int Pairs { get; private set; }

        public void Add(Vector2 centre, Vector2 aside)
        {
            var u = uv.X + uv.Width / slices * ++slice;
            if (slice >= slices)
            {
                Put(centre, aside, uv.X + uv.Width);
                slice = 0;
                u = uv.X;
            }
            Put(centre, aside, u);
        }

        void Put(Vector2 centre, Vector2 aside, float u)
        {
            mesh.Add(new((centre - aside).WithZ(), Vector3.UnitZ, new(u, uv.Y)));
            mesh.Add(new((centre + aside).WithZ(), Vector3.UnitZ, new(u, uv.Y + uv.Height)));
            Pairs++;
        }
    }

    protected override void Fill(Mesh mesh)
    {
        RendererColour = Colour;
        var tile = sprite?.Area.Width ?? plainTile;
        var slices = (int)MathF.Ceiling(tile / pieceLength);
        var run = new Run(mesh, sprite?.UvArea ?? new(0, 0, 1, 1), slices);
        for (var i = 0; i + 1 < points.Count; i++)
        {
            var segment = SegmentOf(i);
            var steps = (int)MathF.Ceiling(LengthOf(segment) / (tile / slices));
            var (at, before) = (segment.p0, 2 * segment.p0 - segment.p1);
            for (var step = 1; step <= steps; step++)
            {
                var next = segment.Evaluate(step / (float)steps);
                var (normalIn, normalOut) = (Left(at - before), Left(next - at));
                var both = normalIn + normalOut;
                // In a hairpin bend there is no middle between the two sides.
                run.Add(at, width / 2 * (Vector2.Dot(both, normalIn) > 0.01f ? both / Vector2.Dot(both, normalIn) : normalOut));
                (before, at) = (at, next);
            }
            if (i == points.Count - 2) run.Add(at, width / 2 * Left(segment.p3 - segment.p2));
        }
        for (var pair = 0; pair + 1 < run.Pairs; pair++)
        {
            mesh.AddTriangle(2 * pair, 2 * pair + 1, 2 * pair + 3);
            mesh.AddTriangle(2 * pair + 2, 2 * pair, 2 * pair + 3);
        }
    }

    public CurveSegment SegmentOf(int index)
    {
        var (from, out1) = points[index].Resolve(RectTransform);
        var (to, out2) = points[index + 1].Resolve(RectTransform);
        return new(from, from + out1, to - out2, to);
    }

    static float LengthOf(CurveSegment segment)
    {
        var (length, last) = (0f, segment.p0);
        for (var i = 1; i < 5; i++)
        {
            var next = segment.Evaluate(i * 0.2f);
            length += Vector2.Distance(last, next);
            last = next;
        }
        return length;
    }

    static Vector2 Left(Vector2 way) => new Vector2(-way.Y, way.X).Normalised();
}
