namespace Varnhold.Skerrywar;

/// <summary>Lets a soldier throw what he is given, as soon as his brain has a moment for it.</summary>
public sealed class ThrowComponent : AgentComponent, IBrainAction
{
    static readonly int throwAnim = Animator.Id("Throw");
    static readonly AudioEventReference defaultThrowSound = "Sfx/Torch/Throw";

    /// <summary>The hand that throws.</summary>
    public Transform attachmentTransform = null!;

    IThrowable? held;
    Vector3 throwTarget;
    AudioEventReference? throwSound;

    /// <summary>Heard once for each throw when it is over, whatever became of it.</summary>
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

    /// <param name="sound">Sound of the throw; that of a torch if none is given.</param>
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
        if (agent.AnimationFinished || !isHolding) throwingState.Deactivate();
    }

    void Throw()
    {
        if (held is not { } thing) return;
        held = null;
        thing.ThrowAt(throwTarget);
        FightSounds.PlayCombatEvent(throwSound ?? defaultThrowSound, agent);
    }

    /// <summary>Drops the thing if the throw was interrupted and it is still in the soldier's hand.</summary>
    void OnThrowingExit()
    {
        var thing = held;
        held = null;
        thing?.Drop();
        ThrowFinished?.Invoke();
    }
}
