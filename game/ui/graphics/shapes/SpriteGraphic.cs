namespace Varnhold.Skerrywar.UI;

/// <summary>A graphic that shows a sprite in a way of its own.</summary>
public abstract class SpriteGraphic : Graphic
{
    public Sprite? sprite
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
            MarkMaterialDirty();
        }
    }

    public override Texture? MainTexture => sprite?.Texture;
}
