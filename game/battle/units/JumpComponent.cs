namespace Varnhold.Skerrywar;

/// <summary>Takes an agent through the air to another place, from a cliff, or ashore. Nobody can hit him there.</summary>
public sealed class JumpComponent : AgentComponent, IAttackResponder
{
    /// <summary>Factor on the world's gravity, which makes leaps quick.</summary>
    const float gravityScale = 3;

    readonly BallisticFlight flight = new();
    NavPos landingPos;
    bool isSetUp;

    /// <summary>Heard when the agent stands again, but not when it died in the air.</summary>
    public event Action? Landed;

    public AgentState jumpState { get; private set; } = null!;

    public float RemainingTime => flight.RemainingTime;

    Agent agent => GetAgent()!;

    protected override void Setup()
    {
        if (isSetUp) return;
        isSetUp = true;
        jumpState = new("Jump", agent.navigation, exclusive: true);
        jumpState.onActiveChanged += SetEnabled;
        jumpState.onActiveChanged += agent.SetColliderDisabled;
        jumpState.AddUpdate(FlyStep);
        Enabled = false;
        if (!agent.attackResponders.Contains(this)) agent.attackResponders.Add(this);
    }

    /// <summary>Sends the agent to a place. If the solver knows no way, the agent is there at once.</summary>
    public void Jump(NavPos landing, IProjectileSolver solver)
    {
        landingPos = landing;
        if (agent.navPos.hasIsland) DustParticles.Emit(Transform.Position);
        Object.SetParent(landing.transform!.Object);    // the agent moves with whatever carries the ground there
        flight.Launch(Transform.Position, landing.worldPosition, Physics.Gravity.Y * gravityScale, solver);
        jumpState.Activate();
        agent.SetMoveAnimate(false);
    }

    void FlyStep()
    {
        flight.Advance();
        Transform.Position = flight.Position;
        if (flight.IsFinished && TryLand()) Landed?.Invoke();
    }

    bool TryLand()
    {
        if (agent.dead.isActive) return false;
        agent.knockback = Vector3.Zero;
        agent.navPos = landingPos;
        agent.SetMoveAnimate(true);
        agent.grounded.Activate();
        agent.FaceDirection(Transform.Forward);
        Transform.Position = landingPos.worldPosition;
        return true;
    }

    public void ModifyAttack(ref Attack attack) => attack.ignored |= jumpState.isActive;
}
