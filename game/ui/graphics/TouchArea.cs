namespace Varnhold.Skerrywar.UI;

/// <summary>Catches the pointer for a control and is never seen. It stays where it is while the face moves, and is large enough for a finger.</summary>
public sealed class TouchArea : Graphic
{
    const float smallest = 120;

    /// <summary>As large as the control around it, or larger if that is small.</summary>
    public static SceneObject Around(Vector2 control) =>
        new("Touch", new RectTransform { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Max(new Vector2(smallest) - control, Vector2.Zero) }) { new TouchArea() };

    protected override void Fill(Mesh mesh) { }
}
