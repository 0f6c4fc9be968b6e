namespace Varnhold.Skerrywar.UI;

/// <summary>Draws an outline in a style, and a picture on it if there is one.</summary>
public sealed class PolygonMask : SpriteGraphic
{
    /// <summary>Whether a picture that runs along the rim begins and ends at the middle lines.</summary>
    public bool splitAtAxes;

    readonly Mesh outline = new();

    public UiPolygon? polygon
    {
        get;
        set => Write(ref field, value);
    }

    public PolygonStyle? style
    {
        get;
        set => Write(ref field, value);
    }

    protected override void Fill(Mesh mesh)
    {
        if (polygon is null || style is null) return;
        outline.Clear();
        polygon.BuildOutline(outline, RectTransform.Rect, splitAtAxes);
        var diagonal = Transform.WorldMatrix.TransformVector(new(1, 1, 0)).XY().Normalised() * MathF.Sqrt(2);
        style.BuildMesh(mesh, outline, sprite, RectTransform.Rect, Colour, diagonal);
    }
}
