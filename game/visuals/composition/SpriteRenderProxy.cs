namespace SpriteComposing;

/// <summary>Draws the sprite renderer beside it into a composition. The composition adds this component itself.</summary>
public sealed class SpriteRenderProxy : Component, ISpritePart
{
    static readonly PropertyBlock properties = new();

    public void Draw(DrawList list, Matrix4x4 placement)
    {
        if (Get<SpriteRenderer>() is not { Enabled: true, Sprite: { } sprite, Material: { } material } renderer) return;
        properties.Set(ShaderId.colorId, renderer.Colour);
        properties.Set(ShaderId.mainTexId, sprite.Texture);
        list.Draw(sprite.Mesh, Transform.WorldMatrix * placement, material, properties);
    }
}
