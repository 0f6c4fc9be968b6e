namespace Qel.Input;

/// <summary>Knows which device the player uses: much looks and works differently for a gamepad.</summary>
[Order(BeforeAllWhoAsk)]
public sealed class InputHelpers : Component
{
    const int BeforeAllWhoAsk = -1000;

    static InputPlayer? mainPlayer;
    static ControllerKind currentControllerType = ControllerKind.Mouse;
    static event Action<ControllerKind>? OnInputTypeChanged;
    static event Action? OnJoystickDisconnected;

    /// <summary>The device that was used last; null before the player has touched any.</summary>
    public static Controller? GetLastActiveController() => mainPlayer?.LastController;

    /// <summary>The kind of device that was used last. Fingers count as a mouse.</summary>
    public static ControllerKind GetCurrentControllerType() => GetLastActiveController()?.Kind ?? ControllerKind.Mouse;

    public static bool IsControllerType(ControllerKind kind) => GetCurrentControllerType() == kind;

    public static bool IsNotUsingMouse() => !IsControllerType(ControllerKind.Mouse);

    public static void AddInputTypeChangedListener(Action<ControllerKind> handler) => OnInputTypeChanged += handler;

    public static void RemoveInputTypeChangedListener(Action<ControllerKind> handler) => OnInputTypeChanged -= handler;

    /// <summary>Whether confirming and letting go have changed places on gamepads. On desktops they never have.</summary>
    public static bool ShouldSwapSelectButtons => false;

    /// <summary>The handler is called when the gamepad in use was unplugged. The pad is still listed at that moment.</summary>
    public static void AddJoystickDisconnectedListener(Action handler) => OnJoystickDisconnected += handler;

    public static void RemoveJoystickDisconnectedListener(Action handler) => OnJoystickDisconnected -= handler;

    protected override void OnCreate()
    {
        Controllers.Found += AssignActiveJoystick;
        Controllers.Disconnecting += OnControllerPreDisconnect;
        mainPlayer = InputPlayer.Get(0);
        currentControllerType = ControllerKind.Mouse;
        OnUpdate();
    }

    protected override void OnDestroy()
    {
        Controllers.Found -= AssignActiveJoystick;
        Controllers.Disconnecting -= OnControllerPreDisconnect;
        CursorWrapper.RemoveBlocker(this);
    }

    protected override void OnUpdate()
    {
        CursorWrapper.FollowHand();
        var type = GetCurrentControllerType();
        if (type == currentControllerType) return;
        currentControllerType = type;
        OnInputTypeChanged?.Invoke(type);
        if (type == ControllerKind.Joystick) CursorWrapper.AddBlocker(this);
        else CursorWrapper.RemoveBlocker(this);
    }

    /// <summary>Gives the first gamepad that is touched to the player.</summary>
    static void AssignActiveJoystick(Gamepad pad)
    {
        if (!Controllers.Gamepads.Any(static p => p.Player == mainPlayer)) pad.Player = mainPlayer;
    }

    static void OnControllerPreDisconnect(Gamepad pad)
    {
        if (pad.Player == mainPlayer) OnJoystickDisconnected?.Invoke();
    }
}
