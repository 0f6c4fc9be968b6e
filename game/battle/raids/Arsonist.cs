namespace Varnhold.Skerrywar;

/// <summary>
/// Sends a raider with his squad to a house, and lets him throw torches at it when it is his turn. Some carry their torch from the beach on
/// and run past the fight.
/// </summary>
public sealed class Arsonist : AgentComponent, IBrainAction, IAgentOrder
{
    /// <summary>A raider with an enemy nearer than this leaves houses alone.</summary>
    const float safeDistance = 1;

    /// <summary>A raider this near to the end of his way has arrived.</summary>
    const float arrival = 0.2f;

    /// <summary>They keep away from enemies nearer than the first distance, and have to fight those nearer than the second.</summary>
    const float wary = 1.5f, caught = 0.3f;

    /// <summary>How far to the side he lets them drive him, and how much faster he runs than others walk.</summary>
    const float shyness = 0.8f, haste = 1.25f;

    /// <summary>Who doesn't get farther than that within so many seconds gives up running, and fights those who stand in his way.</summary>
    const float leastWay = 0.5f, patience = 4;

    static readonly int throwAnimation = Animator.Id("Throw");

    /// <summary>The hand that holds the torch.</summary>
    public Transform hand = null!;

    House? targetHouse;
    Torch? heldTorch;

    /// <summary>Where he last got on as he ran, and for how many seconds he has run since.</summary>
    Vector3 lastPlace;
    float heldUp;

    /// <summary>The squad's coordinator, set when the raider joins it.</summary>
    [NotCloned] public VikingPatherSquad? patherSquad;

    /// <summary>Factor on the raider's pace, by which his squad keeps together.</summary>
    [NotCloned] public float speedFactor = 1;

    /// <summary>Whether the raider leaves the fight to others.</summary>
    [NotCloned] public bool isTorchbearer;

    public AgentState throwingState { get; private set; } = null!;
    public AgentState runningState { get; private set; } = null!;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        throwingState = new("ThrowingTorch", GetBelow<Brain>()!.actingState, exclusive: true);
        throwingState.onActiveChanged += agent.SuspendMoveAnimate;
        throwingState.AddUpdate(KeepFacing);
        throwingState.onEnter += BeginThrow;
        throwingState.onExit += DropTorch;
        runningState = new("RunningWithTorch", GetBelow<Brain>()!.actingState, exclusive: true);
        runningState.onActiveChanged += agent.SetUntargetable;    // nobody leaves his line to hunt him
        runningState.onEnter += TakeTorch;
        runningState.AddUpdate(Run);
        runningState.onExit += DropTorch;
        agent.aliveAndGrounded.AddUpdate(LeaveHouseBehind);
        agent.aliveAndGrounded.onExit += () => Burn(null);
    }

    // The way to the house

    public bool WantsControl => patherSquad.Alive() is { WantsControl: true };

    public void ApplyWalk()
    {
        agent.heading = agent.orderDirection;
        agent.speed = agent.baseSpeed * speedFactor;
    }

    public void ApplyOrder()
    {
        if (!agent.navPos.isValid) return;
        ApplyWalk();
        // Aboard, a raider looks ahead and away from the rail.
        var way = agent.navPos.hasIsland ? agent.heading
            : agent.navPos.transform!.TransformDirection(Vector3.UnitZ - agent.navPos.edgeVector * 0.2f);
        LookAt(way);
    }

    public void SampleOrder(NavPos place, out Vector3 direction, out float distance) =>
        patherSquad!.SampleOrder(place, out direction, out distance);

    bool CanRun => isTorchbearer && agent.flowDistance > caught && patherSquad.Alive()?.targetHouse.Alive() is { IsStanding: true };

    /// <summary>Runs to the house, and waits there for his turn.</summary>
    void Run()
    {
        if (!CanRun)
        {
            runningState.Deactivate();
            return;
        }
        if (agent.orderDistance <= arrival)
        {
            if (!MaybeThrow()) LookAt(TowardsHouse);
            return;
        }
        if (Vector3.Distance(agent.worldPosition, lastPlace) > leastWay) (lastPlace, heldUp) = (agent.worldPosition, 0);
        heldUp += Time.Delta;
        if (heldUp > patience) isTorchbearer = false;
        ApplyWalk();
        agent.speed *= haste;
        var (way, aside) = (agent.orderDirection.Normalised(),
            agent.flowDirection * -VectorUtility.Remap(agent.flowDistance, caught, wary, shyness, 0));
        agent.heading += aside - way * Math.Min(0, Vector3.Dot(aside, way));    // never back
        LookAt(agent.heading);
    }

    // The fire

    /// <summary>Whether the raider stands before a house that his squad burns.</summary>
    public bool IsAtHouse =>
        agent.navPos.hasIsland && agent.orderDistance <= arrival && patherSquad.Alive()?.targetHouse.Alive() is { IsStanding: true };

    public bool MaybeAct(Brain brain) => agent.navPos.hasIsland && (MaybeThrow() || CanRun && runningState.Activate());

    bool MaybeThrow()
    {
        var house = ChooseHouse();
        if (house != targetHouse) Burn(house);
        return house is not null && house.TryTakeTurn(this) && throwingState.Activate();
    }

    /// <summary>Lets a raider who fights elsewhere miss his turn. Others would wait for it, and the fire would never die down.</summary>
    void LeaveHouseBehind()
    {
        if (targetHouse is not null && !throwingState.isActive && ChooseHouse() != targetHouse) Burn(null);
    }

    /// <summary>Joins those who burn a house, and leaves the house before.</summary>
    void Burn(House? house)
    {
        targetHouse.Alive()?.arsonists.Remove(this);
        house?.arsonists.Add(this);
        targetHouse = house;
    }

    void LookAt(Vector3 way) => agent.SetLook(way, speed: 720, threshold: 20);

    House? ChooseHouse()
    {
        if (agent.flowDistance < (isTorchbearer ? caught : safeDistance) || agent.orderDistance > arrival) return null;
        return patherSquad.Alive()?.targetHouse.Alive() is { IsStanding: true } house ? house : null;
    }

    Vector3 TowardsHouse => targetHouse.Alive() is { } house ? house.smokePoint - agent.worldPosition : Transform.Forward;

    void BeginThrow()
    {
        agent.FaceDirection(TowardsHouse);
        agent.PlayAnimation(throwAnimation);
        (agent.startThrowCallback, agent.throwCallback) = (TakeTorch, Throw);
    }

    void TakeTorch()
    {
        heldTorch = PrefabManager.Instance.torch?.GetInstance<Torch>();
        if (heldTorch is null) return;
        heldTorch.Object.SetParent(hand.Object);
        (heldTorch.Transform.LocalScale, heldTorch.Transform.LocalPosition) = (Vector3.One, Vector3.Zero);
        heldTorch.Transform.Rotation = Quaternion.Identity;
    }

    void Throw()
    {
        if (heldTorch.Alive() is not { } torch) return;
        heldTorch = null;
        if (targetHouse.Alive() is { } house) torch.Throw(torch.Transform.Position, house);
        else torch.ReturnToPool();
    }

    void KeepFacing()
    {
        LookAt(TowardsHouse);
        if (agent.AnimationFinished) throwingState.Deactivate();
    }

    /// <summary>Drops the torch of a raider who was interrupted.</summary>
    void DropTorch()
    {
        heldTorch.Alive()?.ReturnToPool();
        heldTorch = null;
    }

    protected override void OnDestroy()
    {
        DropTorch();
        targetHouse.Alive()?.arsonists.Remove(this);
    }
}
