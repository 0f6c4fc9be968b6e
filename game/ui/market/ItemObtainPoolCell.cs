namespace Varnhold.Skerrywar.UI;

/// <summary>A button that leads to where a thing can be got. As long as the player may not go there yet, a press says so.</summary>
public sealed class ItemObtainPoolCell : Component
{
    public const float height = 96;
    const float picture = 60, inset = 26;

    readonly Label m_title = Lettering.Name(default, Lettering.button, alignment: TextAlignment.MiddleLeft);
    Image icon = null!;
    Action go = static () => { };

    public static ItemObtainPoolCell Make()
    {
        var shown = Marks.Icon(RectTransform.At(new(0, 0.5f), new(picture), new(inset, 0)), "coin");
        var cell = new ItemObtainPoolCell { icon = shown.Get<Image>()! };
        Controls.Control("Way", new() { SizeDelta = new(0, height) }, new ControlLook(), () => cell.go(), shown,
            new SceneObject("Title", Place.Between(2 * inset + picture, 90)) { cell.m_title },
            Marks.Mark(RectTransform.At(new(1, 0.5f), new(34), new(-40, 0)), "chevron", Palette.softInk)).Add(cell);
        cell.Get<UIClickable>()!.disabledClicked += static () => TipsManagerUIMenu.Instance.ShowTip("Error/TIPS/Jump");
        return cell;
    }

    public void SetPath(string shown, Words title, bool isOpen, Action go)
    {
        (icon.Sprite, m_title.words, this.go) = (Pictures.Named(shown), title, go);
        Get<UIClickable>()!.disabled = !isOpen;
    }
}
