namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Shows the state that a control is in. With a <see cref="UIInteractable"/> on the same object it follows that one; otherwise somebody
/// has to tell it.
/// </summary>
public abstract class Look : Component
{
    /// <summary>How far the ring of the focus keeps from the control, its width, and that of the light line in it.</summary>
    const float gap = 16, ringWidth = 10, lineWidth = 4;

    UIInteractable? control;
    SceneObject? ring;

    public abstract ControlState state { get; set; }

    /// <summary>The shape that the ring of the focus goes around.</summary>
    protected abstract RoundedBox outline { get; }

    /// <summary>Says no to a press on a control that can't be used.</summary>
    public virtual void Refuse() { }

    /// <summary>Lights up once, so that the player looks here.</summary>
    public virtual void Flash() { }

    /// <summary>Sinks for a moment, because keys and gamepads press the control that has the focus.</summary>
    public virtual void Dip() { }

    /// <summary>Moves the face a little and lets it come back, to answer something that was not a press.</summary>
    public virtual void Nudge(Vector2 way) { }

    protected override void OnCreate()
    {
        control = GetAbove<UIInteractable>();    // a knob shows the state of the row that it is part of
        if (control is null) return;
        control.stateChanged += _ => Follow();
        control.selectedChanged += _ => Follow();
        control.disabledChanged += _ => Follow();
        control.flashRequested += Flash;
        if (control is UIClickable button)
        {
            button.disabledClicked += Refuse;
            button.clicked += () =>
            {
                if (control.state == InteractableState.Focus) Dip();
            };
        }
        if (control.disabled || control.selected) Follow();
    }

    /// <summary>Takes the state of the control beside it. A control that cools down goes on doing so, whatever is done with it.</summary>
    void Follow()
    {
        ShowFocus(control!.state == InteractableState.Focus);
        if (state != ControlState.CoolingDown) state = control switch
        {
            { disabled: true } => ControlState.Closed,
            { state: InteractableState.PointerButtonDown } => ControlState.Pressed,
            { selected: true } => ControlState.Chosen,
            { state: InteractableState.Focus } => ControlState.Focus,
            { state: InteractableState.Hover } => ControlState.Hover,
            _ => ControlState.Rest,
        };
    }

    /// <summary>Shows on which control keys and gamepad act, whatever state that one is in.</summary>
    void ShowFocus(bool hasFocus)
    {
        if (hasFocus && ring is null)
            outline.Object.Add(ring = FocusRing(outline.Radius == RoundedBox.Round ? RoundedBox.Round : outline.Radius + gap));
        ring?.Active = hasFocus;
    }

    /// <summary>Goes around the control on which keys and gamepad act. It is seen on light and dark grounds.</summary>
    public static SceneObject FocusRing(float radius) => new("Focus", new RectTransform().Fill(-gap))
    {
        new LayoutElement { IsIgnored = true },
        new RoundedBox
        {
            Radius = radius, Colour = Palette.ink.WithAlpha(0), Line = ringWidth, LineColour = Palette.ink, CatchesPointer = false,
            InnerLine = new((ringWidth - lineWidth) / 2, lineWidth, Palette.glow),
        },
    };
}
