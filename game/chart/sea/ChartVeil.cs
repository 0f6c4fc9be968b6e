namespace Varnhold.Skerrywar.UI;

/// <summary>The fog over the chart, which is there while it closes or opens.</summary>
public sealed class ChartVeil : Graphic
{
    /// <summary>Half the height and width of what it covers, in units of the map; more than any camera sees.</summary>
    const float height = 60, width = 180;

    static readonly Material veil = new(Shader.Named("chart-fog"), "Fog over the chart");

    public ChartVeil() => CatchesPointer = false;

    protected override Material StandardMaterial => veil;

    protected override void Fill(Mesh mesh) =>
        mesh.AddRectangle(new(-width, -height, 2 * width, 2 * height), new(-width / height, -1, 2 * width / height, 2), Colour);

    /// <summary>What can't be seen isn't drawn.</summary>
    protected override void OnUpdate() => RendererColour = Colour.White.WithAlpha(FogVeil.amount > 0 ? 1 : 0);
}
