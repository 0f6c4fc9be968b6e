namespace Varnhold.Skerrywar.UI;

/// <summary>
/// Lets the token beside it answer whoever points at it or chooses it: its picture lights up and grows a little, and is grey while it can't
/// be used. The rings and the disc are the work of the <see cref="ControlLook"/>.
/// </summary>
public sealed class MaskedSpriteAnimated : Component
{
    /// <summary>How quickly the picture gets to its new look, a second.</summary>
    const float speed = 20;

    /// <summary>Difference that nobody sees any more.</summary>
    const float nearly = 0.002f;

    public bool selected, interactable = true;
    public InteractableState interactionState;

    MaskedSprite token = null!;

    /// <summary>How far the picture is from its own look: light, grey and growth.</summary>
    Vector3 shown;

    /// <summary>Brightness and strength of colour that the picture has by itself.</summary>
    Vector2 own;

    protected override void OnCreate()
    {
        token = Get<MaskedSprite>()!;
        if (GetAbove<UIInteractable>() is not { } control) return;
        control.stateChanged += state => interactionState = state;
        control.selectedChanged += value => selected = value;
        control.disabledChanged += value => interactable = !value;
        (interactionState, selected, interactable) = (control.state, control.selected, !control.disabled);
    }

    protected override void OnEnable() => Step(1);

    protected override void OnLateUpdate() => Step(Time.RealDelta * speed);

    /// <param name="part">How much of the way to the new look is gone; 1 is all of it.</param>
    public void Step(float part)
    {
        var (light, grey, growth) = (0f, 0f, 0f);
        if (selected || interactionState == InteractableState.Focus) (light, growth) = (0.1f, 0.01f);
        if (interactionState == InteractableState.PointerButtonDown) (light, growth) = (light + 0.2f, growth - 0.02f);
        else if (interactionState == InteractableState.Hover) light += 0.1f;
        if (!interactable) (grey, growth) = (1, growth - 0.02f);
        var target = new Vector3(light, grey, growth);
        if (target.Equals(shown)) return;
        if (shown.Equals(Vector3.Zero)) own = new(token.brightness, token.saturation);
        var greyBefore = shown.Y;
        shown = Vector3.Distance(shown, target) < nearly ? target : Maths.Lerp(shown, target, Math.Clamp(part, 0, 1));
        token.brightness = own.X * (1 + shown.X);
        if (shown.Y != greyBefore) token.saturation = own.Y * (1 - shown.Y);    // others may have changed it meanwhile
        token.image.Transform.LocalScale = new(new Vector2(1 + shown.Z), 1);
    }
}
