namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Something new: the card for a hero or another special thing that the player has got. A press anywhere closes it, not only one on its
/// button.
/// </summary>
public sealed class NewHeroGetUIContainer : UIScreen
{
    public static SceneObject Build()
    {
        const float width = 1100, height = 700, buttonWidth = 320, buttonHeight = 112;
        var menu = new NewHeroGetUIContainer { _wantsBackButton = false };
        var content = NewHeroGetUI.Build();
        var screen = Screens.Dialog("Something new", menu, new(width, height), content);
        var rays = Rays.Build();
        screen.Add(rays);
        rays.SiblingIndex = screen.Child("Card")!.SiblingIndex;
        content.Get<NewHeroGetUI>()!.rays = rays.Get<UiFlairGraphic>()!;
        var (anywhere, anyKey) = (new UIPointerReceiver(), new UIActionListener { action = UIAction.Submit });
        anywhere.click += (_, _) => content.Get<NewHeroGetUI>()!.OnClickEmpty();
        anyKey.fired += content.Get<NewHeroGetUI>()!.OnClickEmpty;
        var everywhere = new SceneObject("Anywhere", Place.All(-2000)) { new EmptyGraphic(), anywhere, anyKey };
        content.Add(everywhere);
        everywhere.SiblingIndex = 0;
        content.Add(Controls.Button("Okay", Place.AtBottom((width - buttonWidth) / 2, -0.8f * buttonHeight, buttonWidth, buttonHeight),
            "UI/COMMON/OK", menu.CloseMenu, leads: true));
        return screen;
    }

    public override void OpenMenu()
    {
        Settle();
        base.OpenMenu();
    }

    /// <summary>Does nothing: the card has no controls to choose from.</summary>
    public override void Navigate(Vector2 direction) { }

    protected override IUINavigable? GetDefaultFocus() => null;
}
