using Varnhold.Skerrywar.UI;

namespace Qel.UISystem;

/// <summary>
/// A menu that is seen only while it is open. It comes and goes by the <see cref="IUIVisibility"/> on its object; without one, at once.
/// </summary>
public abstract class UIScreen : UIMenu, IGameSetup
{
    /// <summary>Parts that come in by themselves whenever the menu opens, such as a row of buttons one after the other.</summary>
    public UIVisibilityAnimated[] entrance = [];

    /// <summary>
    /// Size of a full screen's body on tall screens, if its parts have other places there. Else the usual body is drawn smaller.
    /// </summary>
    public Vector2? tallBody;

    /// <summary>Width of a full screen's title on tall screens, where some have another thing beside it.</summary>
    public float tallTitle = 1000;

    /// <summary>Whether keys and gamepads begin at the button that has the colour of the lamp, rather than at the first one.</summary>
    public bool beginsAtLamp;

    protected IUIVisibility visibility => Get<IUIVisibility>() ?? Object.Add(new UIVisibilityInstant());

    /// <summary>Called before any menu opens.</summary>
    public virtual void OnGameAwake()
    {
        UIScreens.Register(this);
        visibility.SetVisible(false, instant: true);
    }

    public override void OpenMenu()
    {
        if (!isOpen)
            foreach (var part in entrance) part.SetVisible(false, instant: true);
        visibility.SetVisible(true, instant: false);
        Object.SiblingIndex = int.MaxValue;    // over the menus that were open before
        foreach (var part in entrance) part.SetVisible(true, instant: false);
        base.OpenMenu();
    }

    /// <summary>Opens the menu, or closes it if it is open.</summary>
    /// <param name="shown">Told whether the menu is open now, and once more when it closes, whoever closes it.</param>
    public void Toggle(Action<bool> shown)
    {
        if (isOpen)
        {
            CloseMenu();
            return;
        }
        closed += OnClosed;
        OpenMenu();
        shown(true);

        void OnClosed()
        {
            closed -= OnClosed;
            shown(false);
        }
    }

    /// <summary>Where keys and gamepads begin; null: at the first control.</summary>
    protected virtual IUINavigable? beginsAt =>
        beginsAtLamp ? Object.AllBelow<ControlLook>().Find(static look => look.leads)?.Get<IUINavigable>() : null;

    protected override IUINavigable? GetDefaultFocus() =>
        focus is not { isNavigable: true } && previousFocus is not { isNavigable: true } && beginsAt is { isNavigable: true } first
            ? first : base.GetDefaultFocus();

    /// <summary>Keys and gamepad get to every control, also to those that lie far aside.</summary>
    protected override bool OnNavigationEdge(IUINavigable from, Vector2 direction)
    {
        if (FindBeyond(from, direction) is not { } control) return false;
        SetFocus(StepTo(control, from, direction));
        return true;
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;    // closing it again would take menus along that have opened since
        base.CloseMenu();
        visibility.SetVisible(false, instant: false);
    }
}
