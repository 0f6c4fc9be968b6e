namespace Varnhold.Skerrywar.UI;

/// <summary>
/// A panel that comes and goes in its own way, and answers nothing while it goes. Its object is off once nothing of it is seen.
/// </summary>
public abstract class UIVisibilityAnimated : Component, IUIVisibility
{
    /// <summary>Seconds before a hidden panel begins to appear, and before a shown one begins to vanish.</summary>
    public float appearDelay, disappearDelay;

    readonly AgentStateRoot stateRoot = new(4);
    readonly Action deactivate;
    FloatTargetAnimator? visibilityAnimator;
    AgentState? visibleState;
    UIInteractable? interactable;

    protected UIVisibilityAnimated() => deactivate = () => Object.Active = false;

    protected CanvasGroup? canvasGroup { get; private set; }

    protected abstract ITargetAnimFuncs<float> wayIn { get; }

    protected abstract ITargetAnimFuncs<float> wayOut { get; }

    public float alpha { get; private set; }

    public bool visible
    {
        get => VisibleState.isActive;
        set => SetVisible(value, instant: false);
    }

    AgentState VisibleState
    {
        get
        {
            if (visibleState is not null) return visibleState;
            visibleState = new("Visible", stateRoot, exclusive: true);
            visibleState.onEnter += Show;
            visibleState.onExit += Hide;
            return visibleState;
        }
    }

    protected override void OnCreate() => SetUp();

    protected override void OnUpdate() => stateRoot.UpdateStates();

    /// <summary>Shows a share of the panel, from 0 to 1.</summary>
    protected abstract void Apply(float value);

    protected virtual void SetUp()
    {
        if (visibilityAnimator is not null) return;
        interactable = Get<UIInteractable>();
        canvasGroup = Get<CanvasGroup>();
        visibilityAnimator = new(() => alpha, value =>
        {
            alpha = value;
            Apply(value);
        }, stateRoot.rootState, wayIn);
    }

    public void SetVisible(bool visible, bool instant)
    {
        SetUp();
        VisibleState.SetActive(visible);
        if (!instant) return;
        visibilityAnimator!.SetTarget(visible ? 1 : 0);    // this also calls off an earlier wish to switch the object off
        visibilityAnimator.Complete();
        if (!visible) deactivate();
    }

    void Show()
    {
        Object.Active = true;
        visibilityAnimator!.SetTarget(1, funcs: wayIn, delay: alpha == 0 ? appearDelay : 0);
        Answer(true);
    }

    void Hide()
    {
        visibilityAnimator!.SetTarget(0, onDone: deactivate, funcs: wayOut, delay: alpha == 1 ? disappearDelay : 0);
        Answer(false);
    }

    void Answer(bool on)
    {
        if (interactable is not null) interactable.disabled = !on;
        if (canvasGroup is not null) canvasGroup.Interactable = canvasGroup.BlocksPointer = on;
    }
}
