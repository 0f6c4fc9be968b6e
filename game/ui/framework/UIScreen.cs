using Varnhold.Skerrywar.UI;

namespace Qel.UISystem;

/// <summary>
/// A menu that is seen only while it is open. It comes and goes by the <see cref="IUIVisibility"/> on its object; without one, at once.
/// </summary>
public abstract class UIScreen : UIMenu, IGameSetup
{
    /// <summary>Parts that come in by themselves whenever the menu opens, such as a row of buttons one after the other.</summary>
    public UIVisibilityAnimated[] entrance = [];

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

    /// <summary>Keys and gamepad get to every control, also to those that lie far aside.</summary>
    protected override bool OnNavigationEdge(IUINavigable from, Vector2 direction)
    {
        if (FindBeyond(from, direction) is not { } control) return false;
        SetFocus(control);
        return true;
    }

    public override void CloseMenu()
    {
        if (!isOpen) return;    // closing it again would take menus along that have opened since
        base.CloseMenu();
        visibility.SetVisible(false, instant: false);
    }
}
