namespace Qel.UISystem;

public enum PointerReceiverState
{
    None = 0,
    Hover = 1,
    ButtonDown = 2,
}

/// <summary>
/// Turns what pointers and fingers do on a control into three states and a click. It rests while its menu answers nothing.
/// </summary>
public sealed class UIPointerReceiver : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IPointerDrop
{
    int releaseFrame = -int.MaxValue;

    public event Action<PointerReceiverState>? stateChanged;

    /// <summary>Heard with the button and the place on the screen.</summary>
    public event Action<PointerButton, Vector2>? pointerDown, click;

    public UIMenu? menu { get; set; }

    public PointerReceiverState state { get; private set; }

    /// <summary>The button of the present press.</summary>
    public PointerButton activeButton { get; set; }

    /// <summary>Whether the pointer is over the control.</summary>
    public bool pointerInside { get; set; }

    /// <summary>Whether the player uses fingers, which don't hover.</summary>
    public static bool touchMode => Profile.settings.cursorBehaviour == UserSettings.CursorBehaviour.Touch;

    bool isBlocked => menu.Alive() is { inputBlocked: true } or { isSettled: false };

    public bool IsHeld(PointerButton button) => state >= PointerReceiverState.ButtonDown && button == activeButton;

    public bool IsState(PointerReceiverState value) => state == value;

    public void SetState(PointerReceiverState value)
    {
        if (isBlocked) value = PointerReceiverState.None;
        if (value == state) return;
        state = value;
        stateChanged?.Invoke(value);
    }

    protected override void OnCreate()
    {
        InputHelpers.AddInputTypeChangedListener(OnControllerTypeChanged);
        menu = GetAbove<UIMenu>();
    }

    protected override void OnDestroy()
    {
        InputHelpers.RemoveInputTypeChangedListener(OnControllerTypeChanged);
        menu = null;
    }

    protected override void OnDisable()
    {
        SetState(PointerReceiverState.None);
        pointerInside = false;
    }

    void OnControllerTypeChanged(ControllerKind kind)
    {
        if (kind == ControllerKind.Joystick) SetState(PointerReceiverState.None);
    }

    public void OnPointerEnter(PointerEvent e)
    {
        LetGoIfBlocked();
        if (e.MayClick || e.IsDragging || InputHelpers.IsControllerType(ControllerKind.Joystick)) return;
        pointerInside = true;
        if (!touchMode) SetState(PointerReceiverState.Hover);
    }

    public void OnPointerExit(PointerEvent e)
    {
        pointerInside = false;
        SetState(PointerReceiverState.None);
    }

    public void OnPointerDown(PointerEvent e)
    {
        LetGoIfBlocked();
        if (state == PointerReceiverState.ButtonDown) return;
        SetState(PointerReceiverState.ButtonDown);
        activeButton = e.Button;
        pointerDown?.Invoke(e.Button, e.Position);
    }

    public void OnPointerUp(PointerEvent e)
    {
        LetGoIfBlocked();
        if (state == PointerReceiverState.ButtonDown) releaseFrame = Time.Frame;
        SetState(PointerReceiverState.None);
    }

    public void OnPointerClick(PointerEvent e)
    {
        LetGoIfBlocked();
        if (releaseFrame != Time.Frame || e.Button != activeButton) return;
        SetState(pointerInside && !touchMode ? PointerReceiverState.Hover : PointerReceiverState.None);
        click?.Invoke(activeButton, e.Position);
    }

    public void OnPointerDrop(PointerEvent e) => SetState(touchMode ? PointerReceiverState.None : PointerReceiverState.Hover);

    void LetGoIfBlocked()
    {
        if (isBlocked) SetState(PointerReceiverState.None);
    }
}
