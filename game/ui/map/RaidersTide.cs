namespace Varnhold.Skerrywar.UI;

/// <summary>
/// The sea that the raiders rule: engraved lines that grow from points to solid ink, and sway. Its front is where the object stands.
/// </summary>
public sealed class RaidersTide : Graphic
{
    static readonly Material tide = new(Shader.Named("chart-tide"), "Raiders' tide");

    /// <summary>How far the lines reach at most before and behind the front; all that lies farther back is solid.</summary>
    const float before = 300, behind = 320;

    public RaidersTide() => CatchesPointer = false;

    protected override Material StandardMaterial => tide;

    protected override void Fill(Mesh mesh)
    {
        var rect = RectTransform.Rect;
        Rect solid = rect with { Width = -behind - rect.X }, lines = rect with { X = -behind, Width = before + behind };
        mesh.AddRectangle(solid, new(-behind, 0, 0, 0), Colour);
        mesh.AddRectangle(lines, lines, Colour);
    }
}
