namespace Varnhold.Skerrywar;

/// <summary>Throws what it is given, as soon as its brain has a moment for it.</summary>
public sealed class ThrowComponent : AgentComponent, IBrainAction
{
    static readonly int throwAnim = Animator.Id("Throw");
    static readonly AudioEventReference defaultThrowSound = "Sfx/Torch/Throw";

    /// <summary>The hand.</summary>
    public Transform attachmentTransform = null!;

    IThrowable? held;
    Vector3 throwTarget;
    AudioEventReference? throwSound;

    /// <summary>The throw is over, whatever became of it. Once for each.</summary>
    public event Action? ThrowFinished;

    public AgentState throwingState { get; private set; } = null!;

    public bool isHolding => held is not null;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        throwingState = new("ThrowingSomething", GetBelow<Brain>()!.actingState, exclusive: true);
        throwingState.onActiveChanged += agent.SuspendMoveAnimate;
        throwingState.AddUpdate(ThrowingUpdate);
        throwingState.onEnter += OnThrowingEnter;
        throwingState.onExit += OnThrowingExit;
    }

    /// <param name="sound">That of a torch if not given.</param>
    public void Hold(IThrowable thing, Vector3 target, AudioEventReference? sound = null)
    {
        (held, throwTarget, throwSound) = (thing, target, sound);
        thing.AttachTo(attachmentTransform);
        thing.SetVisible(false);
    }

    public bool MaybeAct(Brain brain) => isHolding && throwingState.Activate();

    void OnThrowingEnter()
    {
        agent.FaceDirection(throwTarget - agent.worldPosition);
        agent.PlayAnimation(throwAnim);
        (agent.startThrowCallback, agent.throwCallback) = (() => held?.SetVisible(true), Throw);
    }

    void ThrowingUpdate()
    {
        agent.LookAt(throwTarget, speed: 720, threshold: 20);
        if (agent.AnimationFinished) throwingState.Deactivate();
    }

    void Throw()
    {
        if (held is not { } thing) return;
        held = null;
        thing.ThrowAt(throwTarget);
        IslandGameplayManager.PlayCombatEvent(throwSound ?? defaultThrowSound, agent);
    }

    /// <summary>If he was interrupted, it may still be in his hand.</summary>
    void OnThrowingExit()
    {
        var thing = held;
        held = null;
        thing?.Drop();
        ThrowFinished?.Invoke();
    }
}
