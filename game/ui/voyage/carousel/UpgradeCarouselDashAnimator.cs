namespace Varnhold.Skerrywar.UI;

/// <summary>Colours the dash below a carousel while the player does something there, and lets it flash with what he has chosen.</summary>
public sealed class UpgradeCarouselDashAnimator : Component
{
    // Set by the scene

    public UpgradeCarousel driver = null!;
    public Colour focusColor = Colour.Black;
    public Graphic dashImage = null!;

    readonly AgentStateRoot stateRoot = new(4);
    FadeState interactingState = null!;
    ColorModifier glare = null!;
    Colour baseColor;
    float flash;

    protected override void OnCreate()
    {
        (baseColor, glare) = (dashImage.Colour, dashImage.Object.GetOrAdd<ColorModifier>());
        interactingState = new("Interacting", stateRoot.rootState, funcs: UpgradeCarouselItem.stateEasing);
        interactingState.Bind(null, _ => Recolour());
        var flashing = new FloatTargetAnimator("Flash", () => flash, value =>
        {
            flash = value;
            Recolour();
        }, stateRoot.rootState, UpgradeCarouselItem.flashEasing);
        flashing.Refresh();
        driver.InteractionStateChanged += _ => RefreshInteracting();
        driver.SelectionChanged += _ => RefreshInteracting();
        driver.Pulsed += delay =>
        {
            flashing.ApplyValue(1);
            flashing.SetTarget(0, delay: delay);
        };
    }

    void Recolour()
    {
        dashImage.Colour = Colour.Lerp(baseColor, focusColor, interactingState.amount);
        glare.alpha = UpgradeCarouselItem.Peak(flash);
    }

    void RefreshInteracting() => interactingState.SetActive(driver.FocusState != InteractableState.None
        && (driver.CurrentDefinition is not null || driver.FocusState == InteractableState.Focus));

    protected override void OnUpdate() => stateRoot.UpdateStates();
}
