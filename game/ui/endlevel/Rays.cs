namespace Varnhold.Skerrywar.UI;

/// <summary>Fine rays that turn slowly about the middle of their rectangle.</summary>
public sealed class Rays : Graphic
{
    const int count = 58;

    /// <summary>How fast the rays turn, in degrees a second.</summary>
    const float pace = 1.6f;

    protected override void OnUpdate() => Transform.LocalEuler = new(0, 0, (float)(Time.RealNow * pace % 360));

    protected override void Fill(Mesh mesh)
    {
        const float spread = 0.35f, thickest = 5.5f;
        var reach = RectTransform.Rect.Width / 2;
        for (var i = 0; i < count; i++)
        {
            // Rays are uneven, as if drawn by hand, but the same each time.
            var (a, b) = (Uneven(i * 2), Uneven(i * 2 + 1));
            var angle = (i + spread * (a - 0.5f) * 2) * MathF.Tau / count;
            var (sin, cos) = MathF.SinCos(angle);
            Vector2 along = new(cos, sin), across = new Vector2(-sin, cos) * thickest * (0.5f + a);
            var (from, middle, to) = (along * reach * (0.2f + 0.12f * b), along * reach * (0.5f + 0.2f * a),
                along * reach * (0.8f + 0.4f * b));
            var first = mesh.VertexCount;
            foreach (var corner in (ReadOnlySpan<Vector2>)[from, middle + across, to, middle - across])
                mesh.Add(new(new(corner, 0), Vector3.UnitZ, default, Colour));
            mesh.AddTriangle(first, first + 1, first + 2);
            mesh.AddTriangle(first, first + 2, first + 3);
        }
    }

    static float Uneven(int i) => MathF.Abs(MathF.Sin(i * 12.9898f + 4.1f) * 43758.547f) % 1;
}
