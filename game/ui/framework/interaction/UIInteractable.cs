namespace Qel.UISystem;

public enum InteractableState
{
    None = 0,
    Hover = 1,
    PointerButtonDown = 2,

    /// <summary>Keys or a gamepad act on the control.</summary>
    Focus = 3,
}

/// <summary>What is going on with a control, be it by pointer or by focus.</summary>
public class UIInteractable : Component
{
    public bool allowHoverAudio = true;

    /// <summary>When the control came, or the pointer or the focus did something to it. What follows from that is no news.</summary>
    int lastStateFrame;

    public event Action<InteractableState>? stateChanged;
    public event Action<bool>? selectedChanged, disabledChanged;
    public event Action? flashRequested;

    public UIPointerReceiver? pointerReceiver { get; set; }

    public IUINavigable? navigable { get; set; }

    /// <summary>Heard in place of the usual sound when the pointer comes.</summary>
    public AudioEventReference? hoverSound { get; set; }

    public InteractableState state { get; private set; }

    /// <summary>Whether the control is the chosen one of several, or armed.</summary>
    public bool selected
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            selectedChanged?.Invoke(value);
            if (value && IsRunning && lastStateFrame < Time.Frame && navigable is { hasFocus: false } control)
                UiSounds.Post(control.selectSound);
        }
    }

    /// <summary>Whether the control can't be used now.</summary>
    public bool disabled
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            disabledChanged?.Invoke(value);
        }
    }

    protected override void OnCreate()
    {
        pointerReceiver = Get<UIPointerReceiver>();
        if (pointerReceiver is not null) pointerReceiver.stateChanged += FollowPointer;
        navigable = Get<IUINavigable>();
        if (navigable is not null) navigable.focusChanged += FollowFocus;
    }

    protected override void OnEnable() => lastStateFrame = Time.Frame;

    protected override void OnDisable()
    {
        SetState(InteractableState.None);
        selected = false;
    }

    public void SetState(InteractableState value)
    {
        var before = state;
        if (value == before) return;
        state = value;
        stateChanged?.Invoke(value);
        if (before == InteractableState.None && value == InteractableState.Hover && allowHoverAudio && lastStateFrame < Time.Frame)
            UiSounds.Post(hoverSound is { IsSet: true } own ? own : UiSounds.hover);
        lastStateFrame = Time.Frame;
    }

    /// <summary>Draws the eye to the control.</summary>
    /// <returns>Whether anything shows the flash.</returns>
    public bool Flash()
    {
        if (flashRequested is null)
        {
            LoggerHelper.Warning("trying to flash UIInteractible with nothing to handle it");
            return false;
        }
        flashRequested();
        return true;
    }

    void FollowPointer(PointerReceiverState value)
    {
        if (!IsRunning || state == InteractableState.Focus) return;
        SetState(value switch
        {
            PointerReceiverState.None => InteractableState.None,
            PointerReceiverState.Hover => InteractableState.Hover,
            PointerReceiverState.ButtonDown => InteractableState.PointerButtonDown,
            _ => throw new NotImplementedException($"Unhandled pointer state ({value})"),
        });
    }

    void FollowFocus(bool focused)
    {
        if (focused) SetState(InteractableState.Focus);
        else if (state == InteractableState.Focus) SetState(InteractableState.None);
    }
}
