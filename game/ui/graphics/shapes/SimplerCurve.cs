/*
 * Draws a ribbon along a quadratic curve whose control point is this object's own origin: Fill
 * brings both anchored ends into local space, lays pairs of vertices across the curve and joins
 * neighbouring pairs with triangles.
 */
namespace Varnhold.Skerrywar.UI;

/// <summary>A ribbon of even width from one widget to another, which its own place pulls aside on the way.</summary>
public sealed class SimplerCurve : SpriteGraphic
{
    const float pieceLength = 10;

    /// <summary>A point on a widget, from (0, 0) at its lower left corner to (1, 1).</summary>
    public readonly record struct Connection(RectTransform? transform, Vector2 anchor)
    {
        /// <summary>
        /// Needs a transform that is not null, which Fill checks before Local reads this.
        /// </summary>
        public Vector2 WorldPoint => transform!.TransformPoint(transform.Rect.PointAt(anchor).WithZ()).XY();
    }

    public Connection connection0, connection1;
    public float width = 10;

    protected override void Fill(Mesh mesh)
    {
        if (connection0.transform.Alive() is null || connection1.transform.Alive() is null)
        {
            base.Fill(mesh);
            return;
        }
        var (start, end) = (Local(connection0), Local(connection1));
        // The way through the origin is never shorter than the curve: 120 and 80 units give 20
        // pairs. At least 2 keeps the divisor count - 1 above zero.
        var count = Math.Max(2, (int)MathF.Round((start.Length() + end.Length()) / pieceLength));
        var uv = sprite?.UvArea ?? new(0, 0, 1, 1);
        for (var i = 0; i < count; i++)
        {
            var t = i / (count - 1f);
            var tangent = 2 * t * end - 2 * (1 - t) * start;
            var aside = new Vector2(tangent.Y, -tangent.X).Normalised() * width / 2;
            // The middle term of the curve drops out, as its control point is zero.
            var point = (1 - t) * (1 - t) * start + t * t * end;
            mesh.Add(new((point + aside).WithZ(), Vector3.UnitZ, uv.PointAt(new(0.5f, 0)), Colour));
            mesh.Add(new((point - aside).WithZ(), Vector3.UnitZ, uv.PointAt(new(0.5f, 1)), Colour));
        }
        // Indices count from 0, so the mesh has to be empty on entry.
        for (var k = 0; k < mesh.VertexCount - 2; k += 2)
        {
            mesh.AddTriangle(k, k + 1, k + 2);
            mesh.AddTriangle(k + 1, k + 3, k + 2);
        }
    }

    Vector2 Local(Connection end) => RectTransform.InverseTransformPoint(end.WorldPoint.WithZ()).XY();
}
