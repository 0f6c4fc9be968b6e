namespace Varnhold.Skerrywar.UI;

/// <summary>What a carousel shows of one of its upgrades, on its way into the middle and out of it.</summary>
public abstract class UpgradeCarouselItem : Component, IPoolable
{
    public static readonly LerpTowards stateEasing = new(16, 4), flashEasing = new(8, 0.1f);

    /// <summary>The place of an item that shows nothing.</summary>
    const int unassigned = int.MinValue;

    readonly AgentStateRoot stateRoot = new(4);
    float flashLeft;

    /// <summary>How strongly keys, the pointer and its button are seen in the item.</summary>
    protected FadeState focus = null!, hover = null!, buttonDown = null!;

    protected FloatTargetAnimator flash = null!;

    /// <summary>Places to the right of the middle.</summary>
    protected float offset;

    protected bool selectable = true;

    public HeroUpgradeDefinition? Definition { get; private set; }

    public int Index { get; private set; } = unassigned;

    protected RectTransform rect => (RectTransform)Transform;

    /// <summary>Strength of the flash now.</summary>
    protected float FlashAmount => Peak(flashLeft);

    /// <summary>Rises from 0 to 1 and falls again, while a value goes from 1 to 0.</summary>
    public static float Peak(float value) => 1 - (2 * value - 1) * (2 * value - 1);

    void IPoolable.SetPool<T>(ElementPool<T> pool) => Init();

    protected virtual void Init()
    {
        (focus, hover, buttonDown) = (New("Focus"), New("Hover"), New("ButtonDown"));
        flash = new("Flash", () => flashLeft, value =>
        {
            flashLeft = value;
            Redraw();
        }, stateRoot.rootState, flashEasing);
        foreach (var state in (ReadOnlySpan<FadeState>)[focus, hover, buttonDown]) state.Bind(null, _ => Redraw());

        FadeState New(string name) => new(name, stateRoot.rootState, funcs: stateEasing);
    }

    public void OnRemoved() => Object.Active = true;

    public void OnReturned()
    {
        Object.Active = false;
        Assign(null, unassigned, InteractableState.None, isSelectable: true);
    }

    public void Assign(HeroUpgradeDefinition? definition, int index, InteractableState state, bool isSelectable)
    {
        if (definition == Definition && index == Index) return;
        (Definition, Index, selectable) = (definition, index, isSelectable);
        SetContent(definition);
        SetInteractState(state);
    }

    protected abstract void SetContent(HeroUpgradeDefinition? definition);

    /// <summary>Draws the item as it is now.</summary>
    protected abstract void Redraw();

    /// <summary>Shows what the player does with the carousel, unless nothing can be done with this upgrade.</summary>
    public void SetInteractState(InteractableState state)
    {
        if (!selectable || Definition is null) state = InteractableState.None;
        focus.SetActive(state == InteractableState.Focus);
        hover.SetActive(state is InteractableState.Hover or InteractableState.PointerButtonDown);
        buttonDown.SetActive(state == InteractableState.PointerButtonDown);
    }

    /// <param name="position">The place that is in the middle.</param>
    /// <param name="target">The place that will be there.</param>
    /// <param name="snap">Whether the item is in the middle of nothing else.</param>
    public virtual void UpdatePosition(float position, float target, bool snap)
    {
        offset = Index - position;
        if (snap)
            foreach (var state in (ReadOnlySpan<FadeState>)[focus, hover, buttonDown]) state.Snap();
        Redraw();
    }

    public void Flash(float delay)
    {
        flash.ApplyValue(1);
        flash.SetTarget(0, delay: delay);
    }

    protected override void OnUpdate() => stateRoot.UpdateStates();
}
