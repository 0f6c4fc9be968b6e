namespace Varnhold.Skerrywar.UI;

/// <summary>The fine lines of a sea chart, which run in all 32 directions of the compass from the place of their object.</summary>
public sealed class CompassLines : Graphic
{
    const int directions = 32;
    const float width = 2.5f;

    protected override Material StandardMaterial => RoundedBox.Shape;

    protected override void Fill(Mesh mesh) => AddTo(mesh, RectTransform.Rect, default, Colour);

    /// <summary>Adds the lines to a mesh that is drawn as <see cref="RoundedBox.Shape"/>.</summary>
    /// <param name="area">What the lines cross. They end at its edges.</param>
    public static void AddTo(Mesh mesh, Rect area, Vector2 centre, Colour colour)
    {
        var reach = area.Size.Length() + Vector2.Distance(area.Centre, centre);
        area = area.Grown(width);    // or one would see at the edges that the lines are cut across
        for (var i = 0; i < directions; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / directions);
            var (start, end, from, to) = (centre, centre + reach * new Vector2(sin, cos), 0f, 0f);
            if (!SegmentClip.ClipSegment(area, ref start, ref end, ref from, ref to)) continue;
            var first = mesh.VertexCount;
            mesh.AddRoundedBox(new(-width / 2, from * reach, width, (to - from) * reach), 0, colour);
            foreach (ref var corner in mesh.Vertices[first..])
                corner.Position = (centre + corner.Position.Y * new Vector2(sin, cos) + corner.Position.X * new Vector2(cos, -sin)).WithZ();
        }
    }
}
