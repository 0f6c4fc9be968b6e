namespace Varnhold.Skerrywar;

/// <summary>
/// A state with an <see cref="amount"/> that fades in while it is active and out again after it. What shows it is bound
/// to the amount, and stays visible until the fade-out has arrived.
/// </summary>
public class FadeState : AgentState
{
    readonly Action tellHidden;
    Action<bool>? onVisibleChanged;
    Action<float>? onAmountChanged;

    /// <param name="animatorParent">Must be active for the fade to run; when it goes out, the fade jumps to its end.</param>
    /// <param name="active">Starts shown, without a fade.</param>
    public FadeState(string name, AgentState parent, AgentState animatorParent, bool active = false, bool exclusive = false,
        ITargetAnimFuncs<float>? funcs = null) : base(name, parent, active, exclusive)
    {
        tellHidden = () => onVisibleChanged?.Invoke(false);
        amount = active ? 1 : 0;
        FadeAnimator = new(name, () => amount, SetAmount, animatorParent, funcs ?? LerpTowards.standard);
        onEnter += FadeIn;
        onExit += FadeOut;
    }

    public FadeState(string name, AgentState parent, bool active = false, bool exclusive = false, ITargetAnimFuncs<float>? funcs = null)
        : this(name, parent, parent, active, exclusive, funcs) { }

    /// <summary>How far the state is faded in: 0 is hidden, 1 is shown.</summary>
    public float amount { get; private set; }

    public FloatTargetAnimator FadeAnimator { get; }

    void SetAmount(float value)
    {
        amount = value;
        onAmountChanged?.Invoke(value);
    }

    void FadeIn()
    {
        onVisibleChanged?.Invoke(true);
        FadeAnimator.SetTarget(1);
    }

    void FadeOut() => FadeAnimator.SetTarget(0, onDone: tellHidden);

    /// <summary>Brings the fade to its end at once.</summary>
    public void Snap()
    {
        if (FadeAnimator.State.isActive)
        {
            FadeAnimator.Complete();
            return;
        }
        FadeAnimator.ApplyValue(isActive ? 1 : 0);
        onVisibleChanged?.Invoke(isActive);
    }

    /// <summary>
    /// Tells the handler whether the state is active now, then true whenever it is entered and false whenever it has faded out.
    /// </summary>
    public void AddVisibleListener(Action<bool> handler)
    {
        handler(isActive);
        onVisibleChanged += handler;
    }

    /// <summary>Lets handlers follow the fade, from now on.</summary>
    public void Bind(Action<bool>? visible, Action<float>? amount)
    {
        if (visible is not null) AddVisibleListener(visible);
        if (amount is null) return;
        amount(this.amount);
        onAmountChanged += amount;
    }

    public void Unbind(Action<bool>? visible, Action<float>? amount)
    {
        onVisibleChanged -= visible;
        onAmountChanged -= amount;
    }

    /// <summary>
    /// Binds a group: its opacity follows the fade, its object is on while there is something to see, and it answers the pointer while the
    /// state is active.
    /// </summary>
    public void BindCanvasGroup(CanvasGroup group)
    {
        Bind(on => group.Object.Active = on, a => group.Alpha = a);
        AddActiveChangedListener(on => group.BlocksPointer = on);
    }

    /// <summary>Binds a group that fades away as the state fades in.</summary>
    public void BindCanvasGroupInverted(CanvasGroup group)
    {
        Bind(null, a =>
        {
            group.Alpha = 1 - a;
            group.Object.Active = a < 1;
        });
        AddActiveChangedListener(on => group.BlocksPointer = !on);
    }

    /// <summary>Binds a graphic: its opacity follows the fade, and its object is on while there is something to see.</summary>
    public void BindGraphic(Graphic graphic) =>
        Bind(on => graphic.Object.Active = on, a => graphic.Colour = graphic.Colour.WithAlpha(a));

    /// <summary>Binds a graphic that fades away as the state fades in.</summary>
    public void BindGraphicInverted(Graphic graphic) => Bind(null, a =>
    {
        graphic.Colour = graphic.Colour.WithAlpha(1 - a);
        graphic.Object.Active = a < 1;
    });

    /// <summary>Binds a parameter of an animator, which gets the amount from the next change on.</summary>
    public void BindAnimatorFloat(Animator animator, string parameter)
    {
        var id = Animator.Id(parameter);
        onAmountChanged += a => animator.Set(id, a);
    }
}
