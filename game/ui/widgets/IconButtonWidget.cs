namespace Varnhold.Skerrywar.UI;

/// <summary>A button with a picture beside its words.</summary>
public sealed class IconButtonWidget : ButtonWidget
{
    public Image image = null!;

    public IconButtonWidget Setup(Words words, Func<bool>? action, Sprite icon)
    {
        Setup(words, action);
        return SetIcon(icon);
    }

    public IconButtonWidget SetIcon(Sprite icon)
    {
        image.Sprite = icon;
        return this;
    }
}
