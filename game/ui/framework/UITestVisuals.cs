namespace Qel.UISystem;

/// <summary>Tints a graphic by what goes on with the control on its object: the least that a control on trial needs to be seen.</summary>
public sealed class UITestVisuals : Component
{
    /// <summary>The first graphic on the object or below it, unless set.</summary>
    public Graphic? graphic;

    public Colour normalColor = Colour.White, hoverColor = new(0.9f, 0.9f, 0.9f, 1),
        focusColor = new(0.7f, 0.7f, 0.7f, 1), pointerDownColor = new(0.7f, 0.7f, 0.7f, 1);

    UIClickable? clickable;
    Routine? fading;

    protected override void OnCreate()
    {
        graphic ??= GetBelow<Graphic>(inactive: true);
        clickable = Get<UIClickable>();
        clickable?.stateChanged += Follow;
    }

    protected override void OnEnable() => graphic?.Colour = LookOf(clickable?.state ?? InteractableState.None).colour;

    void Follow(InteractableState state)
    {
        fading?.Stop();
        var (colour, seconds) = LookOf(state);
        if (IsRunning) fading = StartRoutine(Fade(colour, seconds));
        else graphic?.Colour = colour;
    }

    /// <summary>The colour of a state, and the real seconds that it takes to come.</summary>
    (Colour colour, float seconds) LookOf(InteractableState state) => state switch
    {
        InteractableState.None => (normalColor, 0.1f),
        InteractableState.Hover => (hoverColor, 0.2f),
        InteractableState.PointerButtonDown => (pointerDownColor, 0.05f),
        InteractableState.Focus => (focusColor, 0.1f),
        _ => throw new NotImplementedException($"Unrecognised state ({state})"),
    };

    IEnumerator Fade(Colour to, float seconds)
    {
        if (graphic is null) yield break;
        var from = graphic.Colour;
        for (var time = Time.RealDelta; time < seconds; time += Time.RealDelta)
        {
            graphic.Colour = Colour.Lerp(from, to, time / seconds);
            yield return null;
        }
        graphic.Colour = to;
    }
}
