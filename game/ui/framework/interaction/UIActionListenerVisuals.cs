namespace Qel.UISystem;

/// <summary>
/// Shows the gamepad button that calls the <see cref="UIActionListener"/> beside it, while a gamepad is in use and the menu is open.
/// </summary>
public sealed class UIActionListenerVisuals : Component
{
    /// <summary>The sign of the button. It stands on a plate, which comes and goes with it.</summary>
    public Image iconImage = null!;

    readonly AgentStateRoot stateRoot = new(4);
    FadeState? visible;
    UIMenu? menu;

    public FadeState visibleState => visible ??= MakeState();

    FadeState MakeState()
    {
        var state = new FadeState("Visible", stateRoot.rootState);
        state.BindCanvasGroup(iconImage.Object.Parent!.Get<CanvasGroup>()!);
        return state;
    }

    protected override void OnCreate()
    {
        menu = GetAbove<UIMenu>();
        if (menu is not null) menu.topChanged += OnTopChanged;
        InputHelpers.AddInputTypeChangedListener(OnControllerTypeChanged);
    }

    protected override void OnDestroy()
    {
        if (menu is not null) menu.topChanged -= OnTopChanged;
        InputHelpers.RemoveInputTypeChangedListener(OnControllerTypeChanged);
    }

    protected override void OnEnable() => Refresh(instant: true);

    void OnTopChanged(bool isTop) => Refresh(instant: false);

    void OnControllerTypeChanged(ControllerKind kind) => Refresh(instant: false);

    void Refresh(bool instant)
    {
        if (UIManager.HasInstance && Get<UIActionListener>() is { } listener)
            iconImage.Sprite = UIManager.Instance.GetActionIcon(listener.action);
        var hasPad = PlatformInfo.IsPlatform(EPlatform.Console) || InputHelpers.IsControllerType(ControllerKind.Joystick);
        visibleState.SetActive(menu is not null && hasPad);
        if (instant) visibleState.Snap();
    }

    protected override void OnUpdate() => stateRoot.UpdateStates();
}
