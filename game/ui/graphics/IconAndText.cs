namespace Varnhold.Skerrywar.UI;

/// <summary>The pictures and words of one control, for code that shows something else in all of them.</summary>
public sealed class IconAndText : Component
{
    public Image[] images = [];
    public Label[] terms = [];
    public MaskedSprite[] maskedSprites = [];
}
