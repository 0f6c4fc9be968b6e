namespace Varnhold.Skerrywar.UI;

/// <summary>The fine lines of a sea chart, which run in all 32 directions of the compass from a point at the lower edge.</summary>
public sealed class CompassLines : Graphic
{
    const int directions = 32;
    const float width = 2.5f;

    /// <summary>How far below the middle of their rectangle the lines meet.</summary>
    public const float belowMiddle = 635;

    protected override Material StandardMaterial => RoundedBox.Shape;

    protected override void Fill(Mesh mesh) => AddTo(mesh, RectTransform.Rect, Colour);

    /// <summary>Adds the lines to a mesh that is drawn as <see cref="RoundedBox.Shape"/>.</summary>
    public static void AddTo(Mesh mesh, Rect rect, Colour colour)
    {
        var (centre, reach) = (rect.Centre - new Vector2(0, belowMiddle), rect.Size.Length());
        for (var i = 0; i < directions; i++)
        {
            var first = mesh.VertexCount;
            mesh.AddRoundedBox(new(-width / 2, 0, width, reach), 0, colour);
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / directions);
            foreach (ref var corner in mesh.Vertices[first..])
                corner.Position = (centre + corner.Position.Y * new Vector2(sin, cos) + corner.Position.X * new Vector2(cos, -sin)).WithZ();
        }
    }
}
