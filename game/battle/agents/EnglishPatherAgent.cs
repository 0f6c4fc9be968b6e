namespace Varnhold.Skerrywar;

/// <summary>Leads a soldier to where the squad goes, and at the end to his own place in the formation.</summary>
public sealed class EnglishPatherAgent : AgentComponent, IAgentOrder
{
    const float turnSpeed = 720, turnThreshold = 20;

    /// <summary>How near a soldier must be to look where his place looks: once the squad has settled, and before.</summary>
    const float settledLookDistance = 2, lookDistance = 0.2f;

    /// <summary>How easily others push a soldier aside: on his place, and far from it.</summary>
    const float yieldInPlace = 2, yieldOnTheWay = 0.2f;

    /// <summary>A soldier counts as held up below this share of his walking speed, unless he is this near to his place.</summary>
    const float slowShare = 0.25f, inPlace = 0.1f;

    /// <summary>
    /// Seconds over which that speed is measured: between two equally long ways he steps to and fro, and comes nearer in every other frame.
    /// It begins anew for a soldier whose way has become longer by the second number, since he was thrown back.
    /// </summary>
    const float moment = 0.3f, setback = 0.1f;

    /// <summary>Seconds for which a soldier who is held up tries one way round, and how much harder he pushes with each second.</summary>
    const float patience = 0.4f, insistence = 6;

    /// <summary>Cosine of the angle beyond which the way round leads back, so that the soldier would stand between both ways.</summary>
    const float backwards = -0.8f;

    /// <summary>Seconds after which a soldier who is held up pushes no harder.</summary>
    const float longestHeldUp = 2;

    /// <summary>With an enemy as near as this, a soldier does not push his own people: a closed line holds.</summary>
    const float enemyNear = 1.5f;

    /// <summary>Factor on the soldier's pace, by which the squad stays together.</summary>
    [NotCloned] public float speedFactor = 1;

    /// <summary>Told when the squad goes elsewhere. The agent already knows the way then.</summary>
    public event Action<IPathTarget?>? targetChanged;

    /// <summary>For how many seconds the soldier has been held up. It takes as long to forget.</summary>
    float heldUp;

    /// <summary>How far the soldier had to go a moment ago.</summary>
    float earlierDistance;

    EnglishPatherSquad? patherSquad;
    NavSpotFormationSquad? formation;
    EnglishFormationAgent formationAgent = null!;

    public bool WantsControl => true;

    public float orderDistance => agent.orderDistance;

    /// <summary>Which side is tried: 0 is straight on, 1 the right, 2 the left.</summary>
    int attempt;

    /// <summary>The way to that side.</summary>
    Vector3 aside;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        formationAgent = Get<EnglishFormationAgent>()!;
        patherSquad = GetSquad()!.GetCoordinator<EnglishPatherSquad>();
        formation = GetSquad()!.GetCoordinator<NavSpotFormationSquad>();
        patherSquad.targetChanged += OnTargetChanged;
    }

    void OnTargetChanged(IPathTarget? target)
    {
        heldUp = 0;
        if (target is not null && agent.navPos.isValid)
            agent.brain.currentOrder.SampleOrder(agent.navPos, out agent.orderDirection, out agent.orderDistance);
        earlierDistance = agent.orderDistance + agent.baseSpeed * moment;    // nobody holds him up before he has set out
        targetChanged?.Invoke(target);
    }

    public void SampleOrder(NavPos place, out Vector3 direction, out float distance)
    {
        (direction, distance) = (Vector3.Zero, 0);
        if (patherSquad?.target is not { } target) return;
        target.SampleDistanceDir(place, out direction, out distance);
        if (!formationAgent.Enabled || distance >= EnglishFormationAgent.reach) return;
        var toTarget = distance;
        formationAgent.SampleSlot(place, ref direction, ref distance);

        // A soldier who can't see his own place from here goes by way of the squad's spot, so he has further to go than to that.
        if (distance == toTarget) distance += Vector3.Distance(target.navPos.position, formationAgent.slot.navPos.position);
    }

    public void ApplyWalk()
    {
        var isHeldUp = agent.orderDistance > inPlace && agent.flowDistance > enemyNear
            && earlierDistance - agent.orderDistance < agent.baseSpeed * slowShare * moment;
        heldUp = Math.Clamp(heldUp + (isHeldUp ? Time.Delta : -Time.Delta), 0, longestHeldUp);
        earlierDistance = Maths.Lerp(earlierDistance, agent.orderDistance, Math.Min(1, Time.Delta / moment));
        earlierDistance = Math.Max(earlierDistance, agent.orderDistance - setback);

        agent.heading = agent.orderDirection + (agent.orderDistance > 1 ? StepAside() : Vector3.Zero);
        agent.friendlyYield = Maths.Lerp(yieldInPlace, yieldOnTheWay, agent.orderDistance)
            * formationAgent.movability / (1 + insistence * heldUp);
    }

    /// <summary>
    /// A soldier who is held up tries it further right, then further left, so that two who meet in a narrow place get past each other.
    /// </summary>
    /// <remarks>The side stays the same for a while, also where the way leads to and fro between two points.</remarks>
    Vector3 StepAside()
    {
        var next = (int)(heldUp / patience) % 3;
        if (next == attempt && Vector3.Dot(aside, agent.orderDirection) > backwards) return aside;
        attempt = next;
        var toTheRight = new Vector3(agent.orderDirection.Z, 0, -agent.orderDirection.X);
        return aside = next switch { 1 => toTheRight, 2 => -toTheRight, _ => Vector3.Zero };
    }

    public void ApplyOrder()
    {
        ApplyWalk();
        agent.speed = agent.baseSpeed * speedFactor;
        var near = formation is { settled: true } ? settledLookDistance : lookDistance;
        var look = Maths.Lerp(formationAgent.slot.forward, agent.orderDirection, agent.orderDistance - near);
        agent.SetLook(agent.navPos.transform!.TransformDirection(look), turnSpeed, turnThreshold);
    }

    protected override void OnDestroy()
    {
        if (patherSquad.Alive() is { } pather) pather.targetChanged -= OnTargetChanged;
        targetChanged = null;
    }
}
