namespace Varnhold.Skerrywar.UI;

/// <summary>A ribbon or rope between two widgets, wherever they go. It bends towards the place where it stands itself.</summary>
public sealed class SimplerCurve : SpriteGraphic
{
    /// <summary>Length of the straight pieces that the bend is made of.</summary>
    const float pieceLength = 10;

    /// <summary>An end of the ribbon: a point of a rectangle, in parts of its size from the lower left corner.</summary>
    public readonly record struct Connection(RectTransform? transform, Vector2 anchor)
    {
        public Vector2 WorldPoint => transform!.TransformPoint(transform.Rect.PointAt(anchor).WithZ()).XY();
    }

    public Connection connection0, connection1;
    public float width = 10;

    (Vector2, Vector2, Vector2) drawn;

    bool isTied => connection0.transform.Alive() is not null && connection1.transform.Alive() is not null;

    protected override void OnLateUpdate()
    {
        if (!isTied) return;
        var now = (connection0.WorldPoint, connection1.WorldPoint, Transform.Position.XY());
        if (now.Equals(drawn)) return;
        drawn = now;
        MarkVerticesDirty();
    }

    protected override void Fill(Mesh mesh)
    {
        RendererColour = Colour;
        if (!isTied) return;
        var (start, end) = (Own(connection0), Own(connection1));
        var count = Math.Max(2, Maths.Round((start.Length() + end.Length()) / pieceLength));
        var picture = sprite?.UvArea ?? new(0, 0, 1, 1);
        for (var i = 0; i < count; i++)
        {
            var t = i / (count - 1f);
            var point = (1 - t) * (1 - t) * start + t * t * end;    // the bend's middle point is (0, 0)
            var way = t * end - (1 - t) * start;
            var aside = new Vector2(way.Y, -way.X).Normalised() * width / 2;
            mesh.Add(new((point + aside).WithZ(), Vector3.UnitZ, picture.PointAt(new(0.5f, 0))));
            mesh.Add(new((point - aside).WithZ(), Vector3.UnitZ, picture.PointAt(new(0.5f, 1))));
        }
        for (var i = 0; i < mesh.VertexCount - 2; i += 2)
        {
            mesh.AddTriangle(i, i + 1, i + 2);
            mesh.AddTriangle(i + 1, i + 3, i + 2);
        }

        Vector2 Own(Connection end) => RectTransform.InverseTransformPoint(end.WorldPoint.WithZ()).XY();
    }
}
