namespace Varnhold.Skerrywar;

/// <summary>Leads a soldier to where the squad goes, and at the end to his own place in the formation.</summary>
public sealed class EnglishPatherAgent : AgentComponent, IAgentOrder
{
    const float turnSpeed = 720, turnThreshold = 20;

    /// <summary>How near a soldier must be to look where his place looks: once the squad has settled, and before.</summary>
    const float settledLookDistance = 2, lookDistance = 0.2f;

    /// <summary>How easily others push him aside: on his place, and far from it.</summary>
    const float yieldInPlace = 2, yieldOnTheWay = 0.2f;

    /// <summary>On his pace.</summary>
    [NotCloned] public float speedFactor = 1;

    /// <summary>The squad goes elsewhere, and the agent already knows the way.</summary>
    public event Action<IPathTarget?>? targetChanged;

    EnglishPatherSquad? patherSquad;
    NavSpotFormationSquad? formation;
    EnglishFormationAgent formationAgent = null!;

    public bool WantsControl => true;

    public float orderDistance => agent.orderDistance;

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
        if (target is not null && agent.navPos.isValid) agent.brain.currentOrder.SampleOrder(agent.navPos, out agent.orderDirection, out agent.orderDistance);
        targetChanged?.Invoke(target);
    }

    public void SampleOrder(NavPos place, out Vector3 direction, out float distance)
    {
        (direction, distance) = (Vector3.Zero, 0);
        if (patherSquad?.target is not { } target) return;
        target.SampleDistanceDir(place, out direction, out distance);
        formationAgent.SampleSlot(place, ref direction, ref distance);
    }

    public void ApplyWalk()
    {
        agent.heading = agent.orderDirection;
        agent.friendlyYield = Maths.Lerp(yieldInPlace, yieldOnTheWay, agent.orderDistance) * formationAgent.movability;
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
