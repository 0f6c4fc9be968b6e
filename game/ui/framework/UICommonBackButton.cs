using Varnhold.Skerrywar.UI;

namespace Qel.UISystem;

/// <summary>The one back button of all menus. It is seen while the top menu wants it.</summary>
public sealed class UICommonBackButton : Component, IGameSetup
{
    public UIManager manager = null!;

    IUIVisibility visibility = null!;

    public void OnGameAwake()
    {
        visibility = Get<IUIVisibility>()!;
        visibility.SetVisible(false, instant: true);
        manager.topChanged += FollowTop;
        FollowTop(manager.topMenu);
        InputHelpers.AddInputTypeChangedListener(OnControllerTypeChanged);
    }

    protected override void OnDestroy()
    {
        manager.topChanged -= FollowTop;
        InputHelpers.RemoveInputTypeChangedListener(OnControllerTypeChanged);
    }

    void OnControllerTypeChanged(ControllerKind kind) => FollowTop(manager.topMenu);

    void FollowTop(UIMenu? menu) => visibility.SetVisible(menu is { _wantsBackButton: true }, instant: false);

    /// <summary>
    /// Leaves the top menu. Menus sound by themselves when they close; only a menu that can't be left needs a sound here.
    /// </summary>
    public void HandleClick()
    {
        if (manager.topMenu?.OnBack() != true) UiSounds.Post(UiSounds.error);
    }
}
