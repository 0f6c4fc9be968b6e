namespace Varnhold.Skerrywar.UI;

/// <summary>A line of the list that a <see cref="PopupWidget"/> opens.</summary>
public sealed class PopupWidgetOption : Component, IPoolable
{
    public const float height = 88;

    public Label text = null!;
    public UIClickable interactable = null!;

    Action? onClick;

    public static SceneObject Build()
    {
        const float side = 32;
        var option = new PopupWidgetOption { text = Lettering.Plain(default, 44), interactable = new() };
        var look = new RowLook { ground = new() { Radius = 18 }, words = option.text, content = new() };
        option.interactable.onClickEvent.Bind(option, static o => o.onClick?.Invoke());
        var words = Place.All();
        (words.OffsetMin, words.OffsetMax) = (new(side, 0), new(-side, 0));
        return new("Option", new RectTransform { SizeDelta = new(0, height) })
        {
            option, look, look.ground, look.content, new LayoutElement { PreferredSize = new(-1, height) },
            new UIPointerReceiver(), new UINavigable(), option.interactable,
            new SceneObject("Words", words) { option.text },
        };
    }

    /// <param name="isTerm">Whether the text is the key of one.</param>
    public void Setup(PopupWidget_Popup popup, int index, string optionText, bool isTerm)
    {
        text.words = isTerm ? optionText : Words.Plain(optionText);
        onClick = () =>
        {
            popup.Select(index);
            SetMarked(true);
        };
    }

    public void SetMarked(bool marked) => interactable.selected = marked;

    public void OnRemoved()
    {
        Object.Active = true;
        SetMarked(false);
    }

    public void OnReturned() => Object.Active = false;
}
