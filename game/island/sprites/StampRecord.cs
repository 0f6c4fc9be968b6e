namespace Varnhold.Skerrywar;

/// <summary>How a sprite renderer looks at one moment, so that somebody else can draw it from then on.</summary>
/// <param name="navPos">The ground that the sprite lies on; empty for one that stands upright.</param>
public record struct StampRecord(Matrix4x4 matrix, Colour color, NavPos navPos,
    Material? material, Sprite? sprite, int layer, bool flipX, bool flipY)
{
    public StampRecord(SpriteRenderer renderer, NavPos navPos = default)
        : this(renderer.Transform.WorldMatrix, renderer.Colour, navPos, renderer.Material,
            renderer.Sprite, renderer.Object.Layer, renderer.FlipX, renderer.FlipY)
    { }

    public readonly Texture? texture => sprite?.Texture;

    /// <summary>What the record is drawn with. Records with the same key can be drawn together.</summary>
    public readonly (Material?, Texture?, int) GetKey() => (material, texture, layer);
}
