namespace Varnhold.Skerrywar.UI;

/// <summary>A cloth whose upper edge follows an outline.</summary>
public abstract class ClothGraphic : SpriteGraphic
{
    /// <summary>The outline of the upper edge, upside down.</summary>
    public UiPolygon? polygon
    {
        get;
        set => Write(ref field, value);
    }
}
