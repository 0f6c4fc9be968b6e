namespace Varnhold.Skerrywar.UI;

/// <summary>A hero in the row of all whom the player has.</summary>
public sealed class PortraitToken : Component
{
    public const float size = 134, step = 152;

    Portrait face = null!;
    SceneObject news = null!, tired = null!;
    [NotCloned] Action? press;

    public UIClickable button { get; private set; } = null!;

    /// <summary>The term of the name of the hero who is shown.</summary>
    public string hero { get; private set; } = "";

    public static PortraitToken Make()
    {
        var token = new PortraitToken();
        var control = Controls.Person("Hero", new() { SizeDelta = new(size) }, default, () => token.press?.Invoke());
        (token.face, token.button) = (control.GetBelow<Portrait>(inactive: true)!, control.Get<UIClickable>()!);
        token.news = Marks.News(new() { SizeDelta = new(44), AnchoredPosition = new(48, 48) });
        token.tired = new("Tired", new RectTransform { SizeDelta = new(50), AnchoredPosition = new(48, -48) })
        {
            Panels.Badge(rim: 4), Marks.Mark(new() { SizeDelta = new(30) }, "morale", Palette.paper),
        };
        control.Add(token.news);
        control.Add(token.tired);
        _ = new SceneObject("Place", new RectTransform { SizeDelta = new(step) })
        {
            token, new LayoutElement { PreferredSize = new(-1, step) }, control,
        };
        return token;
    }

    public void Show(HarbingerData hero, bool isChosen, Action press)
    {
        (this.press, this.hero) = (press, hero.name);
        face.likeness = Portraits.Of(hero.Id);
        news.Active = SuperUpgradeMenu.places.Any(place => SlotToken.IsOpen(hero, place));
        tired.Active = hero.isTired;
        button.selected = isChosen;
    }
}
