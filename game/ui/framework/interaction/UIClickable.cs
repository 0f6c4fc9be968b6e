namespace Qel.UISystem;

/// <summary>
/// A control that does something when it is clicked, submitted, or called by the action of a <see cref="UIActionListener"/> beside it.
/// </summary>
public sealed class UIClickable : UIInteractable
{
    /// <summary>Seconds within which two presses are a double one.</summary>
    internal const float doublePress = 0.3f;

    double pressedAt = double.NegativeInfinity;

    /// <summary>
    /// Whether the second one of a double press does nothing, because the control pays for something or answers a question: that press was
    /// meant for the price before, or for what was there before the menu came.
    /// </summary>
    public bool ignoresHaste;

    /// <summary>Handlers that the scene has wired. They are called after those that code has added.</summary>
    public BoundEvent onClickEvent = new();

    /// <summary>Heard when the player clicks the control while it can't be used.</summary>
    public AudioEventReference refusedSound = UiSounds.error;

    public event Action? clicked;

    /// <summary>Heard when the player clicks a control that can't be used now.</summary>
    public event Action? disabledClicked;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (pointerReceiver is not null) pointerReceiver.click += OnPointerClick;
        if (navigable is not null) navigable.clicked += Press;
        if (Get<UIActionListener>() is { } listener) listener.fired += Press;
    }

    void OnPointerClick(PointerButton button, Vector2 place)
    {
        if (button == PointerButton.Left && !InputHelpers.IsControllerType(ControllerKind.Joystick)) Press();
    }

    void Press()
    {
        if (ignoresHaste && (Time.RealNow - pressedAt < doublePress || pointerReceiver?.menu is { hasJustCome: true })) return;
        pressedAt = Time.RealNow;
        OnClick();
    }

    public void OnClick()
    {
        if (disabled)
        {
            UiSounds.Post(refusedSound);
            disabledClicked?.Invoke();
        }
        else if (IsRunning)
        {
            clicked?.Invoke();
            onClickEvent.Invoke();
        }
    }
}
