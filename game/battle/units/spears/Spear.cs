namespace Varnhold.Skerrywar;

/// <summary>
/// The brain of a spearman, who fights in a line. With his spear up he goes where he is sent; with the spear down he waits, and stabs
/// enemies who come near.
/// </summary>
public sealed partial class Spear : Brain, IAttackResponder
{
    /// <summary>The layers of his pictures that show the spear in both hands.</summary>
    const int firstSpearLayer = 1, lastSpearLayer = 2;

    /// <summary>How near the enemy has to come to the squad to be stabbed at, and how far he has to go to be left alone.</summary>
    const float chargeDistance = 2.5f, readyDistance = 3;

    /// <summary>Seconds before a spear turns to another enemy.</summary>
    const float aimHold = 0.3f;

    /// <summary>The spear swings towards its aim like a weight on a spring.</summary>
    const float stiffness = 80, damping = 8, drag = 8, longestStep = 0.02f;

    static readonly int spearAnim = Animator.Id("Spear"),
        spearUpAnim = Animator.Id("SpearUp"), spearForwardAnim = Animator.Id("SpearForward");

    // Set by the template; one entry for each level of the squad, from firstLevel on

    public AttackSettings[] attackSettings = [new(1, 1, 0, 1)];

    /// <summary>Seconds between two stabs.</summary>
    public float[] rechargeTime = [0.35f, 0.6f, 1.1f];

    public int firstLevel = 1;

    /// <summary>How far the spear reaches.</summary>
    public float spearLength = 0.6f;

    /// <summary>Turns with the spear, which points along its forward axis, whatever the view.</summary>
    public Transform spearPivot = null!;

    /// <summary>The place from which a stab is measured.</summary>
    public Transform strikeOrigin = null!;

    /// <summary>Turns with the spear too. It holds the picture, which lies in the hand that the player sees.</summary>
    public Transform? drawnPivot;

    public string hitSoundBank = "Sfx/English/Spear";

    /// <summary>Whether the spear is held at the hip, because something else than his brain moves the soldier.</summary>
    [NotCloned] public bool isLevelled;

    SpearSquadCoordinator coordinator = null!;
    Vector3 aimDirection = Vector3.UnitY, lastAim = Vector3.UnitY, smoothedAim = Vector3.UnitY, pointing = Vector3.UnitY, pointingVelocity;
    double aimHoldUntil;
    NavPos probe;

    /// <summary>How much higher the spear points than it aims.</summary>
    float lift;

    bool thrustChanged;

    public Agent? target { get; private set; }

    public AgentState spearsUpState { get; private set; } = null!;
    public AgentState spearsDownState { get; private set; } = null!;
    public AgentState stabbingState { get; private set; } = null!;
    public AgentState chargingState { get; private set; } = null!;
    public AgentState readyState { get; private set; } = null!;

    /// <summary>How far the spear is thrust out: −1 is drawn back, 1 fully out.</summary>
    public float thrust
    {
        get;
        set
        {
            thrustChanged |= value != field;
            field = value;
        }
    }

    public AttackSettings CurrentAttack => attackSettings.AtLevel(agent.squad.level, firstLevel);

    public float CurrentRechargeTime => rechargeTime.AtLevel(agent.squad.level, firstLevel);

    public Vector3 spearVector => spearPivot.Forward * spearLength;

    /// <summary>The point just behind the tip that enters an enemy.</summary>
    public Vector3 ReachPoint => spearPivot.Position + 0.9f * spearVector;

    protected override void Setup()
    {
        base.Setup();
        coordinator = agent.squad.GetCoordinator<SpearSquadCoordinator>();
        spearsUpState = new("SpearsUp", brainState, exclusive: true);
        spearsDownState = new("SpearsDown", brainState, exclusive: true);
        stabbingState = new("Stabbing", spearsDownState, exclusive: true);
        chargingState = new("Charging", spearsDownState, exclusive: true);
        readyState = new("Ready", spearsDownState, exclusive: true);
        var weightState = new AgentState("updateSpearWeight", agent.rootState, active: true);

        stabbingState.AddUpdate(StabUpdate);
        chargingState.AddUpdate(ChargeUpdate);
        readyState.AddUpdate(SpearReadyUpdate);
        spearsDownState.onVacant += () => readyState.Activate();
        spearsDownState.onActiveChanged += OnSpearsDownChanged;
        spearsDownState.onEnter += OnSpearsDownEnter;
        spearsDownState.onExit += AimUp;
        spearsDownState.AddUpdate(SpearsDownUpdate);
        spearsUpState.AddUpdate(SpearsUpUpdate);
        spearsUpState.onEnter += AimUp;
        brainState.onVacant += () => spearsUpState.Activate();
        spearsUpState.Activate();
        weightState.AddUpdate(UpdateLayerWeights);
    }

    void AimUp() => aimDirection = Vector3.UnitY;

    public void SetAimDirection(Vector3 direction) => aimDirection = direction.Normalised();

    protected override void OnPathTarget(IPathTarget? target) => spearsDownState.Deactivate();

    /// <summary>Called when the squad lowers its spears, or raises them.</summary>
    public void OnSquadSpearsDown(bool isDown)
    {
        if (isDown && spearsUpState.isActive) readyState.Activate();
    }

    void SpearsUpUpdate()
    {
        currentOrder.ApplyOrder();
        var isDangerous = agent.flowData.dangerous;
        var (near, far) = isDangerous ? (spearLength * 0.8f, spearLength + 0.8f) : (0.2f, 0.4f);
        agent.heading -= agent.flowDirection * VectorUtility.Remap(agent.flowDistance, near, far, 2, 0);
        thrust = Maths.MoveTowards(thrust, 0, 2 * Time.Delta);
        if (!coordinator.spearsDownState.isActive || isDangerous && agent.flowDistance <= spearLength + 0.7f) return;
        if (agent.orderDistance < 0.1f) spearsDownState.Activate();
    }

    void SpearsDownUpdate()
    {
        currentOrder.ApplyWalk();
        agent.SetLook(aimDirection, speed: 720, threshold: 20);
        if (agent.flowDistance < spearLength)
            agent.heading -= coordinator.direction * VectorUtility.Remap(agent.flowDistance, spearLength / 2, spearLength, 0.5f, 0);
        if (agent.ticks.Tick2() && agent.orderDistance > 1) spearsUpState.Activate();
    }

    void SpearReadyUpdate()
    {
        thrust = Maths.MoveTowards(thrust, 0, 4 * Time.Delta);
        if (agent.ticks.Tick1()) UpdateSpearPos();
        if (!agent.ticks.Tick2()) return;
        if (coordinator.foeDistance < chargeDistance && Time.Now > aimHoldUntil) chargingState.Activate();
        else if (coordinator.spearsUpState.isActive) spearsUpState.Activate();
    }

    void ChargeUpdate()
    {
        thrust = Maths.Lerp(thrust, -1, 10 * Time.Delta);
        UpdateSpearPos();
        agent.speed = 0.5f;
        if (agent.ticks.Tick2() && coordinator.foeDistance > readyDistance)
        {
            readyState.Activate();
            return;
        }
        if (thrust > -0.9f || stabbingState.timeInactive <= CurrentRechargeTime || target.Alive() is not { } prey) return;
        const float lead = 0.1f;    // seconds that the aim looks ahead
        if (InReach(prey.GetCentre() + lead * (prey.body.velocity + prey.knockback), spearPivot) && !IsOverkill(prey))
            stabbingState.Activate();
    }

    void OnSpearsDownEnter()
    {
        aimHoldUntil = 0;
        lastAim = coordinator.direction;
        UpdateSpearPos();
        coordinator.PlaySpearsDownSound();
    }

    void OnSpearsDownChanged(bool isDown)
    {
        agent.SetUntargetable(isDown);
        agent.animator.Set(spearAnim, isDown);
    }

    /// <summary>Chooses the enemy to point at: one ahead of the squad rather than beside it, if he can be reached on foot.</summary>
    void UpdateSpearPos()
    {
        if (agent.flowData.entity is null || Time.Now < aimHoldUntil || agent.FlowTarget is { aliveAndGrounded.isActive: false }) return;
        var own = agent.navPos.position;
        probe = agent.navPos;
        probe.SetPosition(own + (0.7f * coordinator.direction + agent.flowDirection).Normalised() * spearLength, out var edge);

        var (distance, way, foe) = (0f, Vector3.Zero, TriFlow.Data.empty);
        agent.faction.enemy.FlowField?.Sample(probe, ref distance, ref way, ref foe);
        target = foe.agent;
        var aim = probe.position - own;
        if (foe.navPos.isValid)
        {
            var toFoe = foe.navPos.position - own;
            if (target is not null)
            {
                if (toFoe.LengthSquared() < 5 && Vector3.Dot(toFoe, coordinator.direction) > 0 && probe.TriCast(foe.navPos))
                    (aim, edge) = (toFoe, null);
            }
            else if (agent.navPos.TriCast(foe.navPos)) aim += foe.dir * VectorUtility.Remap(toFoe.LengthSquared(), 0.5f, 3, 0.5f, 0);
        }
        aim = aim.Normalised();
        if (Vector3.Dot(aim, lastAim) > 0.4f)
        {
            lift = edge is { isBorder: true } ? 1 - aim.Length() / spearLength : 0;
            aim.Y *= 1.4f;
            aimDirection = aim.Normalised();
        }
        else aimHoldUntil = Time.Now + aimHold;
        lastAim = aim;
    }

    void UpdateLayerWeights()
    {
        float goal = spearsDownState.isActive || isLevelled ? 1 : 0;
        for (var i = firstSpearLayer; i <= lastSpearLayer; i++)
            agent.animator.SetWeight(i, Maths.Lerp(agent.animator.GetWeight(i), goal, 5 * Time.Delta));
    }

    protected override void OnLateUpdate()
    {
        if (GetAgent()?.body is null) return;
        SwingAfterAim(Math.Min(Time.Delta, longestStep));
        spearPivot.Rotation = Maths.LookRotation(pointing, agent.Transform.Right) * Maths.Euler(0, 0, 90);
        if (drawnPivot is not null) drawnPivot.Rotation = spearPivot.Rotation;
        agent.animator.Set(spearUpAnim, pointing.Y);
        if (!thrustChanged) return;
        agent.animator.Set(spearForwardAnim, thrust);
        thrustChanged = false;
    }

    void SwingAfterAim(float dt)
    {
        smoothedAim = Maths.MoveTowards(smoothedAim, aimDirection, 4 * dt);
        pointingVelocity += (smoothedAim + Vector3.UnitY * Math.Max(lift, 0) - pointing) * (dt * stiffness);
        pointingVelocity -= agent.body.velocity * (dt * drag);
        pointing += pointingVelocity * dt;
        pointingVelocity -= pointingVelocity * (dt * damping);
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        target = null;
    }
}
