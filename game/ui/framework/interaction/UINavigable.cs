namespace Qel.UISystem;

/// <summary>Lets keys and gamepads reach a control.</summary>
public sealed class UINavigable : Component, IUINavigable
{
    /// <summary>Directions along this axis change the control's value instead of moving the focus.</summary>
    public bool consumeHorizontalNavigation, consumeVerticalNavigation;

    public bool allowRepeatNavigation = true;

    /// <summary>Heard in place of the usual sounds.</summary>
    public AudioEventReference focusAudio = AudioEventReference.none, selectAudio = AudioEventReference.none;

    UIInteractable? interactable;

    public event Action? clicked;
    public event Action<bool>? focusChanged;
    public event Action<Vector2>? navigationConsumed;

    public Transform transform => Transform;

    public bool isNavigable => IsRunning && interactable is not { IsRunning: false };

    public bool hasFocus { get; private set; }

    bool IUINavigable.allowRepeatNavigation => allowRepeatNavigation;

    public AudioEventReference focusSound
    {
        get => focusAudio.IsSet ? focusAudio : UiSounds.hoverGamepad;
        set => focusAudio = value;
    }

    public AudioEventReference selectSound
    {
        get => selectAudio.IsSet ? selectAudio : focusSound;
        set => selectAudio = value;
    }

    protected override void OnCreate() => interactable = Get<UIInteractable>();

    public void SetFocus(bool focused, IUINavigable? previous)
    {
        if (focused != hasFocus)
        {
            hasFocus = focused;
            focusChanged?.Invoke(focused);
        }
        if (previous is not null && hasFocus) UiSounds.Post(focusSound);
    }

    public void Click() => clicked?.Invoke();

    public bool ConsumeNavigation(Vector2 direction)
    {
        if (!(VectorAxis.IsHorizontal(direction) ? consumeHorizontalNavigation : consumeVerticalNavigation)) return false;
        navigationConsumed?.Invoke(direction);
        return true;
    }
}
