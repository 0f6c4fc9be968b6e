namespace Varnhold.Skerrywar.UI;

/// <summary>A round light without an edge that fills its rectangle, as around a lamp or a fire.</summary>
public sealed class SoftLight : Graphic
{
    static readonly Material light = new(Shader.Named("chart-light"), "Light on the chart");

    public SoftLight() => CatchesPointer = false;

    protected override Material StandardMaterial => light;

    protected override void Fill(Mesh mesh) => mesh.AddRectangle(RectTransform.Rect, new(-1, -1, 2, 2), Colour);
}
