namespace Varnhold.Skerrywar.UI;

/// <summary>An outline that graphics share: a few points, which may be repeated all the way round.</summary>
public sealed class UiPolygon : DataAsset
{
    public enum MirrorMode { None = 0, X = 1, Y = 2 }

    /// <summary>A place on whatever rectangle the outline is drawn for.</summary>
    /// <param name="pos">Distance from the anchor, in units.</param>
    /// <param name="anchor">The anchor, in parts of the rectangle.</param>
    public readonly record struct Point(Vector2 pos, Vector2 anchor)
    {
        public Vector2 PlaceInRect(Rect place) => place.PointAt(anchor) + pos;
    }

    /// <summary>An outline has no more corners than this.</summary>
    const int most = 1000;

    static readonly Vector2 half = new(0.5f);

    public List<Point> points = [];

    /// <summary>Whether every second copy of the points is the mirror picture of the one before.</summary>
    public MirrorMode mirrorMode;

    /// <summary>How many copies of the points make the whole outline.</summary>
    public int rotations = 4;

    /// <summary>Adds a vertex for each point of the outline, and no triangles.</summary>
    public void AddPointVertices(Mesh mesh, Rect place)
    {
        foreach (var point in points) mesh.Add(new(point.PlaceInRect(place).WithZ()));
    }

    /// <summary>
    /// Adds the whole outline counter-clockwise, the first corner again at the end. The normals point outwards and are so long that a line
    /// along them has an even width; the first texture coordinate is the way from the start.
    /// </summary>
    /// <remarks>The first copy of the points stands upside down, so that a point at the top begins the outline at the bottom.</remarks>
    /// <param name="splitAtAxes">Whether the outline begins below the middle and has a corner wherever it crosses a middle line.</param>
    public void BuildOutline(Mesh outline, Rect place, bool splitAtAxes)
    {
        Span<Vector2> corners = stackalloc Vector2[most + 2];
        var (count, start) = (0, 1);
        for (var i = 0; i < points.Count * rotations && count < most; i++)
        {
            var corner = Corner(i, place);
            if (splitAtAxes && count > 0) AddCrossings(corners, corner);
            AddCorner(corners, corner);
        }
        if (splitAtAxes && count > 0) AddCrossings(corners, corners[0]);
        if (count > 1 && corners[count - 1].Near(corners[0])) count--;
        if (count < 2) return;

        var length = 0f;
        for (var i = start; i <= start + count; i++)
        {
            var (before, at, next) = (corners[(i + count - 1) % count], corners[i % count], corners[(i + 1) % count]);
            var (normalIn, normalOut) = (Right(at - before), Right(next - at));
            var middle = (normalIn + normalOut) / 2;
            var mitre = middle / Math.Max(Vector2.Dot(middle, normalOut), 0.5f);
            outline.Add(new(at.WithZ(), mitre.WithZ(), new(length, 0), default(Colour32)) { Tangent = new(normalIn, 0, 0) });
            length += Vector2.Distance(at, next);
        }

        void AddCorner(Span<Vector2> corners, Vector2 corner)
        {
            if (count == 0 || !corner.Near(corners[count - 1])) corners[count++] = corner;
        }

        void AddCrossings(Span<Vector2> corners, Vector2 to)
        {
            var (from, centre) = (corners[count - 1], place.Centre);
            var (x, y) = (Crossing(from.X, to.X, centre.X), Crossing(from.Y, to.Y, centre.Y));
            for (var second = 0; second < 2; second++)
            {
                var way = second == 0 ? Math.Min(x, y) : Math.Max(x, y);
                if (way > 1 || count >= most) continue;
                AddCorner(corners, Maths.Lerp(from, to, way));
                if (way == x && corners[count - 1].Y < centre.Y) start = count - 1;
            }
        }
    }

    /// <returns>Where on the way from one value to another a third is passed, from 0 to 1; more if it isn't.</returns>
    static float Crossing(float from, float to, float at) => from < at == to < at ? 2 : (at - from) / (to - from);

    Vector2 Corner(int index, Rect place)
    {
        var (copy, point) = (index / points.Count, index % points.Count);
        var isMirrored = mirrorMode != MirrorMode.None && copy % 2 == 1;
        var (sin, cos) = MathF.SinCos((isMirrored ? copy - 1 : copy) * MathF.Tau / rotations);
        Vector2 axisX = new(cos, sin), axisY = new(-sin, cos);
        if (isMirrored && mirrorMode == MirrorMode.X) axisX = -axisX;
        if (isMirrored && mirrorMode == MirrorMode.Y) axisY = -axisY;
        var (pos, anchor) = points[isMirrored ? points.Count - 1 - point : point];
        anchor -= half;
        var corner = place.PointAt(half - axisX * anchor.X - axisY * anchor.Y) - axisX * pos.X - axisY * pos.Y;
        return mirrorMode == MirrorMode.Y ? corner with { Y = 2 * place.Centre.Y - corner.Y } : corner;
    }

    static Vector2 Right(Vector2 way) => new Vector2(way.Y, -way.X).Normalised();
}
