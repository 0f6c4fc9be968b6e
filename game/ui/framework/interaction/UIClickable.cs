namespace Qel.UISystem;

/// <summary>
/// A control that does something when it is clicked, submitted, or called by the action of a <see cref="UIActionListener"/> beside it.
/// </summary>
public sealed class UIClickable : UIInteractable
{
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
        if (navigable is not null) navigable.clicked += OnClick;
        if (Get<UIActionListener>() is { } listener) listener.fired += OnClick;
    }

    void OnPointerClick(PointerButton button, Vector2 place)
    {
        if (button == PointerButton.Left && !InputHelpers.IsControllerType(ControllerKind.Joystick)) OnClick();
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
