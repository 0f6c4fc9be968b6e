namespace Varnhold.Skerrywar.UI;

/// <summary>A cloth whose upper edge follows an outline.</summary>
public abstract class ClothGraphic : Graphic
{
    public Sprite? sprite
    {
        get;
        set
        {
            field = value;
            MarkAllDirty();
        }
    }

    /// <summary>The outline of the upper edge, upside down.</summary>
    public UiPolygon? polygon
    {
        get;
        set
        {
            field = value;
            MarkVerticesDirty();
        }
    }

    protected override void UpdateMaterial()
    {
        base.UpdateMaterial();
        if (sprite is not null) RendererTexture = sprite.Texture;
    }
}
