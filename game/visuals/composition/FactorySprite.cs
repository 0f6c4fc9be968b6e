namespace Varnhold.Skerrywar.CanvasSprites;

/// <summary>Marks a part of a canvas that becomes a sprite.</summary>
public sealed class FactorySprite : Component
{
    public float pixelsPerUnit = 100;

    SpriteFactory? knownFactory;

    /// <summary>The sprite as it was last painted.</summary>
    public Sprite? sprite { get; private set; }

    public RectTransform rectTransform => (RectTransform)Transform;

    public SpriteFactory factory =>
        knownFactory ??= GetAbove<SpriteFactory>() ?? throw new InvalidOperationException($"{Object.Path} stands below no sprite factory");

    /// <summary>The marked area in pixels of the canvas, from its lower left corner.</summary>
    public Rect canvasRect
    {
        get
        {
            var canvas = (RectTransform)factory.canvas!.Transform;
            var corner = canvas.Size / 2;
            return Rect.Between(OnCanvas(rectTransform.Rect.Min) + corner, OnCanvas(rectTransform.Rect.Max) + corner);

            Vector2 OnCanvas(Vector2 point) => canvas.InverseTransformPoint(Transform.TransformPoint(new(point, 0))).XY();
        }
    }

    public void CreateSprite() => sprite = new(factory.texture!, canvasRect, rectTransform.Pivot, pixelsPerUnit) { Name = Name };
}
