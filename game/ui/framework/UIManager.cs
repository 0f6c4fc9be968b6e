namespace Qel.UISystem;

/// <summary>Keeps the open menus on a stack, and gives keys and gamepad to the one on top.</summary>
public sealed class UIManager : Singleton<UIManager>, IGameSetup
{
    /// <summary>Seconds between two steps of the focus while a stick is held: at first, and in the end.</summary>
    const float firstRepeat = 0.3f, quickestRepeat = 0.075f;

    /// <summary>How much of the difference between both each step takes away.</summary>
    const float quickening = 0.4f;

    /// <summary>How far a stick has to be tilted to move the focus.</summary>
    const float tilt = 0.5f;

    static readonly InputActionReference horizontal = "UIHorizontal", vertical = "UIVertical";

    static readonly (InputActionReference reference, UIAction action)[] buttons =
    [
        ("UISubmit", UIAction.Submit), ("UISecondary", UIAction.Secondary), ("UITertiary", UIAction.Tertiary),
        ("UICancel", UIAction.Cancel), ("UITabLeft", UIAction.TabLeft), ("UITabRight", UIAction.TabRight),
    ];

    public GamepadIconCollection? xboxPadIcons, playstationPadIcons, switchPadIcons;

    readonly List<UIMenu> menus = [];
    readonly List<(ActionState state, Action handler)> handlers = [];
    ActionState? horizontalState, verticalState;
    Vector2 stick, previousStick;
    bool waitForRelease, isFocusSeen;
    double lastNavigationTime = double.NegativeInfinity;
    float repeatDelay = firstRepeat;
    int answeredInFrame = -1;

    /// <summary>Heard when another menu is on top, or none any more.</summary>
    public event Action<UIMenu?>? topChanged;

    /// <summary>What stands above menus that have <see cref="UIMenu.TopResource"/>, and can have their focus.</summary>
    public SceneObject? purses { get; set; }

    public UIMenu? topMenu => menus.Count > 0 ? menus[^1].Alive() : null;

    /// <summary>
    /// Whether keys and gamepads are for the menus: one is open, or was until this very press closed it. Then the battle doesn't follow
    /// them.
    /// </summary>
    public static bool takesInput =>
        HasInstance && (Instance.topMenu is not null || Instance.isCovered || Instance.answeredInFrame == Time.Frame);

    /// <summary>Whether the menu on top leaves the view of the island to the player. Only the arrow keys are its own.</summary>
    public static bool leavesView => HasInstance && Instance is { isCovered: false, topMenu.leavesView: true };

    public bool topAcceptsInput => topMenu is { inputBlocked: false } && !isCovered;

    /// <summary>
    /// Whether something that is no menu lies over all of them, such as the loading screen: then nothing below it answers.
    /// </summary>
    public bool isCovered { get; set; }

    /// <summary>The signs on the buttons of the gamepad in use.</summary>
    public GamepadIconCollection? activeIcons { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        var player = InputPlayer.Get(0);
        foreach (var (reference, action) in buttons)
        {
            Action handler = () => RouteAction(action);
            var state = player[reference.id];
            state.JustPressed += handler;
            handlers.Add((state, handler));
        }
        (horizontalState, verticalState) = (player[horizontal.id], player[vertical.id]);
        horizontalState.Active += MoveSideways;
        verticalState.Active += MoveUpAndDown;
        activeIcons = xboxPadIcons;
        InputHelpers.AddInputTypeChangedListener(OnControllerTypeChanged);
        OnControllerTypeChanged(InputHelpers.GetCurrentControllerType());
    }

    public void OnGameAwake() => activeIcons = xboxPadIcons;

    protected override void OnDestroy()
    {
        InputHelpers.RemoveInputTypeChangedListener(OnControllerTypeChanged);
        foreach (var (state, handler) in handlers) state.JustPressed -= handler;
        if (horizontalState is not null) horizontalState.Active -= MoveSideways;
        if (verticalState is not null) verticalState.Active -= MoveUpAndDown;
    }

    void MoveSideways(float value) => stick.X = value;

    void MoveUpAndDown(float value) => stick.Y = value;

    public bool ContainsMenu(UIMenu menu) => menus.Contains(menu);

    /// <summary>Puts a menu on top. Menus call it when they open.</summary>
    public void PushMenu(UIMenu menu)
    {
        if (menus.Contains(menu)) return;
        if (topMenu is { _keepInFocus: true } && !menu._keepInFocus)
        {
            var index = menus.Count;
            while (index > 0 && menus[index - 1]._keepInFocus) index--;
            menus.Insert(index, menu);
            return;
        }
        topMenu?.SetTop(false);
        menus.Add(menu);
        menu.SetTop(true);
        topChanged?.Invoke(menu);
    }

    public void RemoveMenu(UIMenu menu)
    {
        if (menus.Count == 0 || menus[^1] != menu)
        {
            menus.Remove(menu);
            return;
        }
        menu.Alive()?.SetTop(false);
        menus.Remove(menu);
        topMenu?.SetTop(true);
        topChanged?.Invoke(topMenu);
    }

    /// <summary>Closes a menu and all that lie over it, as far as these let themselves be closed.</summary>
    public void CloseMenuAndAbove(UIMenu menu)
    {
        for (var i = menus.Count - 1; i >= 0; i--)
        {
            if (i >= menus.Count) continue;    // closing one menu may close others too
            if (menus[i] == menu)
            {
                RemoveMenu(menu);
                return;
            }
            if (menus[i]._parentCloseAllowed) menus[i].CloseMenu();
        }
    }

    public void TakeOffStack(UIMenu menu, bool closeAbove)
    {
        if (closeAbove) CloseMenuAndAbove(menu);
        else RemoveMenu(menu);
    }

    public void CloseAllMenus()
    {
        for (var i = menus.Count - 1; i >= 0; i--)
            if (i < menus.Count) menus[i].CloseMenu();
    }

    public void RouteAction(UIAction action)
    {
        if (topMenu is not null) answeredInFrame = Time.Frame;
        if (topAcceptsInput) topMenu!.HandleAction(action);
        else if (topMenu is not null) UiSounds.Post(UiSounds.error);
    }

    protected override void OnUpdate()
    {
        // A menu that was destroyed while it was open makes way for the one below.
        while (menus.Count > 0 && topMenu is null) RemoveMenu(menus[^1]);
        if (waitForRelease)
        {
            waitForRelease = stick.Length() > Gamepad.RestZone;
            stick = default;
        }
        if (!topAcceptsInput) waitForRelease = true;
        else if (stick.LengthSquared() <= tilt * tilt) repeatDelay = firstRepeat;
        else if (previousStick.Length() <= tilt) Step();
        else if (Time.RealNow - lastNavigationTime > repeatDelay)
        {
            Step();
            repeatDelay += (quickestRepeat - repeatDelay) * quickening;
        }
        if (topAcceptsInput && NeedsFocus(topMenu!)) topMenu!.SelectDefaultFocus();
        isFocusSeen |= topMenu?.focus is not null;
        previousStick = stick;
        stick = default;
    }

    /// <summary>
    /// Whether the focus has to be put on a control, since there is none or it has gone. A gamepad can't do without. Players with keys get
    /// to see the focus once they move it, and from then on in every menu until they take the mouse.
    /// </summary>
    bool NeedsFocus(UIMenu menu) => menu.focus is not { isNavigable: true }
        && InputHelpers.GetCurrentControllerType() is var kind
        && (kind == ControllerKind.Joystick || isFocusSeen && kind == ControllerKind.Keyboard);

    void Step()
    {
        topMenu!.Navigate(stick.Normalised());
        if (topMenu?.focus is not { allowRepeatNavigation: true }) waitForRelease = true;
        lastNavigationTime = Time.RealNow;
    }

    void OnControllerTypeChanged(ControllerKind kind)
    {
        if (kind is ControllerKind.Mouse or ControllerKind.Custom) isFocusSeen = false;
        if (kind == ControllerKind.Joystick)
        {
            waitForRelease = true;    // the push that woke the gamepad moves nothing
            if (InputHelpers.GetLastActiveController() is Gamepad pad) activeIcons = SelectIconSet(pad.HardwareId);
        }
        topMenu?.OnControllerTypeChanged(kind);
    }

    public Sprite? GetActionIcon(UIAction action) => activeIcons?.GetIcon(action);

    public GamepadIconCollection? SelectIconSet(Guid hardwareId) => hardwareId.ToString() switch
    {
        PadHardwareIds.dualShock4 or PadHardwareIds.dualShock4Slim or PadHardwareIds.dualSense => playstationPadIcons,
        PadHardwareIds.switchPro or PadHardwareIds.joyConPair => switchPadIcons,
        _ => xboxPadIcons,
    };
}
