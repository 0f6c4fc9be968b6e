namespace Varnhold.Skerrywar.UI;

/// <summary>The fine lines of a sea chart, which run in all 32 directions of the compass from a point at the lower edge.</summary>
public sealed class CompassLines : Graphic
{
    const int directions = 32;
    const float width = 2.5f;

    /// <summary>How far below the middle of their rectangle the lines meet.</summary>
    public const float belowMiddle = 635;

    protected override void Fill(Mesh mesh)
    {
        var rect = RectTransform.Rect;
        var (centre, reach) = (rect.Centre - new Vector2(0, belowMiddle), rect.Size.Length());
        for (var i = 0; i < directions; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / directions);
            var (end, aside) = (centre + new Vector2(sin, cos) * reach, new Vector2(cos, -sin) * width / 2);
            mesh.AddQuad(Corner(centre - aside), Corner(end - aside), Corner(end + aside), Corner(centre + aside));
        }

        Vertex Corner(Vector2 place) => new(place.WithZ(), Vector3.UnitZ, default, Colour);
    }
}
