namespace Varnhold.Skerrywar.UI;

/// <summary>The sea of a chart as the ground of menus: lighter in the middle, with the lines of a compass.</summary>
public sealed class SeaGround : Graphic
{
    const float blur = 220;

    /// <summary>The light's share of width and height.</summary>
    const float light = 0.6f;

    /// <summary>How far below the middle the lines meet.</summary>
    const float belowMiddle = 635;

    public SeaGround() => IsOpaque = true;

    protected override Material StandardMaterial => RoundedBox.Shape;

    protected override void Fill(Mesh mesh)
    {
        var rect = RectTransform.Rect;
        var size = rect.Size * light;
        mesh.AddRoundedBox(rect, 0, Palette.sea);
        mesh.AddRoundedBox(new(rect.Centre - size / 2, size), RoundedBox.Round, Palette.lightSea, blur: blur);
        CompassLines.AddTo(mesh, rect, rect.Centre - new Vector2(0, belowMiddle), Palette.ink.WithAlpha(0.07f));
    }
}
