namespace Varnhold.Skerrywar;

/// <summary>The figure of an agent: it follows in steps, as feet do, while the agent glides over the ground.</summary>
/// <remarks>
/// Each step leads from where the body is to where the agent is at that moment. A body that was thrown slides along with its agent instead.
/// On a ship that moves, the body steps and stands in the space of the deck.
/// </remarks>
public sealed class Body : AgentComponent, IClickReceiver, ILevelComponent
{
    /// <summary>A shorter way is not worth a step.</summary>
    const float shortestStep = 0.01f;

    /// <summary>How far the agent may go before the body follows, as a share of its radius.</summary>
    const float patience = 0.3f;

    /// <summary>A step longer than this raises dust.</summary>
    const float dustyStep = 0.2f;

    static readonly int walkState = Animator.Id("Walk"), idleState = Animator.Id("Idle"),
        speedId = Animator.Id("Speed"), movingId = Animator.Id("Moving");

    public AudioEventReference baseMoveSoundRef = "Sfx/Unit01/Move";

    /// <summary>Sounds of steps that come on top, by the squad's level, from the second entry on.</summary>
    public string[] moveSoundLevelOverlay = [];

    /// <summary>Whether steps are heard. Off while the longship that carries the agent is heard instead.</summary>
    [NotCloned] public bool stepSounds = true;

    AudioEventReference? layeredMoveSoundRef;

    /// <summary>Where the step ends.</summary>
    NavPos stepTarget;

    /// <summary>Where the body last stood, in the space of its parent.</summary>
    Vector3 standPosition;

    /// <summary>Where the step began, in the space of the body's parent; in the world if the step leads onto other ground.</summary>
    Vector3 stepFrom;

    Quaternion rotationFrom = Quaternion.Identity, rotationTo = Quaternion.Identity, rotation = Quaternion.Identity;
    float opacityFrom, opacityTo;
    float stepProgress = 1, stepDuration = 1;
    bool secondFoot;

    /// <summary>Whether the step stays on the same ground.</summary>
    bool localStep;

    public AgentState hopState { get; private set; } = null!;
    public AgentState slideState { get; private set; } = null!;
    public AgentState standingState { get; private set; } = null!;
    public AgentState steppingState { get; private set; } = null!;

    /// <summary>How fast the body moves, in the world, in units a second; zero while it stands. For those who aim ahead.</summary>
    public Vector3 velocity { get; private set; }

    public bool moving { get; private set; }

    Agent agent => GetAgent()!;

    /// <summary>
    /// Factor on the pace of the feet: 2 for usual soldiers. A faster soldier takes longer steps rather than more of them.
    /// </summary>
    float Stride => Maths.Lerp(agent.baseSpeed, 2, 0.8f);

    protected override void Setup()
    {
        var grounded = agent.grounded;
        hopState = new("Hop", grounded, exclusive: true);
        slideState = new("Slide", grounded, exclusive: true);
        standingState = new("Standing", hopState, exclusive: true);
        steppingState = new("Stepping", hopState, exclusive: true);
        grounded.onVacant += () => hopState.Activate();
        hopState.onVacant += () => steppingState.Activate();

        hopState.onEnter += () => standPosition = Transform.LocalPosition;
        standingState.onEnter += Stand;
        agent.moveAnimate.onEnter += () => { if (standingState.isActive) agent.PlayAnimation(idleState); };
        steppingState.onEnter += () => (stepProgress, stepDuration) = (1, 0.4f / Stride);
        slideState.onEnter += () =>
        {
            Object.SetParent(agent.navPos.transform!.Object);
            TakeAgentBack();
        };
        grounded.onEnter += () => SetOpacity(agent.navPos);
        standingState.AddUpdate(UpdateStanding);
        steppingState.AddUpdate(UpdateStepping);
        slideState.AddUpdate(UpdateSliding);
        grounded.AddUpdate(KeepUprightAboard);

        rotationFrom = rotationTo = rotation = OrientationAt(agent.navPos);
        ApplyRotation(rotation);
        opacityFrom = opacityTo = agent.navPos.surfaceShade;
        SetOpacity(opacityTo);
    }

    public void OnSetLevel(Agent agent, int level) =>
        layeredMoveSoundRef = moveSoundLevelOverlay.HasIndex(level + 1) && moveSoundLevelOverlay[level + 1] is { Length: > 0 } name
            ? new(name)
            : null;

    void Stand()
    {
        if (agent.moveAnimate.isActive) agent.PlayAnimation(idleState);
        standPosition = Transform.LocalPosition;
        RefreshOrientation();
    }

    void UpdateStanding()
    {
        var gap = agent.navPos.position - standPosition;
        var allowed = patience * agent.Radius;
        if (gap.LengthSquared() > allowed * allowed || !HangsBelow(agent.navPos))
        {
            steppingState.Activate();
            return;
        }
        if (!agent.knockback.Equals(Vector3.Zero))
        {
            Transform.LocalPosition = OnMesh(Transform.LocalPosition + ToMesh(agent.knockback * Time.Delta));
            RefreshOrientation();
        }
        standPosition = Transform.LocalPosition;
    }

    /// <summary>
    /// Whether the body is on the same ground as a place. It is not while, say, the agent has gone ashore and the body is still on the
    /// ship.
    /// </summary>
    bool HangsBelow(NavPos place) => Object.Parent == place.transform!.Object;

    Vector3 ToMesh(Vector3 way) => agent.navPos.transform!.InverseTransformDirection(way);

    Vector3 OnMesh(Vector3 point) => agent.navPos.mesh!.bounds.ClosestPoint(point);

    void UpdateStepping()
    {
        stepProgress += Time.Delta / stepDuration;
        if (stepProgress >= 1 && !BeginStep()) return;
        if (!agent.knockback.Equals(Vector3.Zero)) Drift(agent.knockback * Time.Delta);

        if (localStep) Transform.LocalPosition = Maths.Lerp(stepFrom, stepTarget.position, stepProgress);
        else
        {
            Transform.Position = Maths.Lerp(stepFrom, stepTarget.worldPosition, stepProgress);
            SetOpacity(Maths.Lerp(opacityFrom, opacityTo, stepProgress));
        }
        rotation = Quaternion.Lerp(rotationFrom, rotationTo, Math.Clamp(stepProgress, 0, 1));
        ApplyRotation(rotation);

        // Each foot's step is one half of the clip.
        if (agent.moveAnimate.isActive) agent.PlayAnimation(walkState, Math.Clamp(stepProgress, 0, 1) / 2 + (secondFoot ? 0.5f : 0));
    }

    /// <returns>False if there is nowhere to go, so that the body stands.</returns>
    bool BeginStep()
    {
        var timeOver = (stepProgress - 1) * stepDuration;
        var wasOnIsland = stepTarget.hasIsland;
        stepTarget = agent.navPos;
        localStep = HangsBelow(stepTarget);
        if (localStep)
        {
            stepFrom = Transform.LocalPosition;
            SetOpacity(stepTarget);
        }
        else
        {
            (opacityFrom, opacityTo) = (opacityTo, stepTarget.surfaceShade);
            stepFrom = Transform.Position;
            Object.SetParent(stepTarget.transform!.Object);
        }
        (rotationFrom, rotationTo) = (rotationTo, OrientationAt(stepTarget));

        var way = (localStep ? stepTarget.position : stepTarget.worldPosition) - stepFrom;
        var length = way.Length();
        if (length < shortestStep)
        {
            standingState.Activate();
            Transform.LocalPosition = agent.navPos.position;
            SetVelocity(Vector3.Zero);
            rotationFrom = rotation = rotationTo;
            ApplyRotation(rotation);
            return false;
        }
        agent.distanceWalked += length;
        stepDuration = (0.4f + 0.08f * length) / Stride;
        SetVelocity((localStep ? stepTarget.transform!.TransformDirection(way) : way) / stepDuration);
        stepProgress = timeOver / stepDuration;
        agent.animator.Set(speedId, Math.Clamp(length / stepDuration, 0, 2));
        secondFoot = !secondFoot;
        if (stepSounds)
        {
            FightSounds.PlayFootstepEvent(baseMoveSoundRef, this);
            FightSounds.PlayFootstepEvent(layeredMoveSoundRef, this);
        }
        if (length > dustyStep && wasOnIsland && stepTarget.hasIsland) DustParticles.Emit(Transform.Position, velocity);
        return true;
    }

    /// <summary>Moves the step along with an agent that was thrown.</summary>
    void Drift(Vector3 thrown)
    {
        var onMesh = stepTarget.transform!.InverseTransformDirection(thrown);
        stepFrom = localStep ? stepTarget.mesh!.bounds.ClosestPoint(stepFrom + onMesh) : stepFrom + thrown;
        stepTarget.StepTo(stepTarget.position + onMesh, out _);
        rotationTo = OrientationAt(stepTarget);
    }

    void UpdateSliding()
    {
        Transform.Position = agent.navPos.worldPosition;
        RefreshOrientation();
        if (agent.alive.isActive && agent.knockback.LengthSquared() < 0.0001f) slideState.Deactivate();
        if (agent.moveAnimate.isActive) agent.animator.Play(idleState);
    }

    void KeepUprightAboard()
    {
        if (!agent.navPos.hasIsland) agent.FaceDirection(Transform.Forward);
    }

    /// <summary>Lets the next frame begin a new step from here, and takes the agent back to its body.</summary>
    public void RestartStep()
    {
        if (!steppingState.isActive) return;
        stepProgress = 1;
        TakeAgentBack();
    }

    /// <summary>Takes the agent back to its body, which is up to a step behind.</summary>
    void TakeAgentBack()
    {
        const float near = 0.15f;
        var (place, own) = (agent.navPos, agent.navPos.transform!.InverseTransformPoint(Transform.Position));
        place.position = own;
        if (Vector3.DistanceSquared(place.position, own) > near * near)
        {
            // The agent has just turned onto a ramp. Straight back from there is only the ramp's side.
            var below = new NavPos(place.mesh!, own, isWorldPoint: false, heightWeight: 1);
            if (Vector3.DistanceSquared(below.position, own) < Vector3.DistanceSquared(place.position, own)) place = below;
        }
        agent.navPos = place;
    }

    public void SetVelocity(Vector3 value)
    {
        if (velocity.Equals(value)) return;
        velocity = value;
        SetMoving(!value.Equals(Vector3.Zero));
    }

    public void SetMoving(bool value)
    {
        if (value == moving) return;
        moving = value;
        agent.animator.Set(movingId, value);
    }

    /// <summary>
    /// Writes the shade of the ground into the sprites' opacity, where their shader reads it. It does not make them transparent.
    /// </summary>
    public void SetOpacity(float shade)
    {
        if (agent.groundBatch is not { } ground) return;
        ground.color = ground.color.WithAlpha(shade);
        if (agent.spriteAnimator is { } sprite) sprite.color = sprite.color.WithAlpha(shade);
    }

    public void SetOpacity(NavPos place)
    {
        if (place.isValid) SetOpacity(place.surfaceShade);
    }

    public void SetOpacity() => SetOpacity(agent.navPos);

    /// <summary>How an object lies on the ground at a place.</summary>
    public static Quaternion OrientationAt(NavPos place) => Maths.LookRotation(place.normal + Vector3.UnitY, Vector3.UnitZ);

    public void ApplyRotation(Quaternion value)
    {
        if (agent.groundSprite is { } sprite) sprite.Transform.Rotation = Object.Parent!.Transform.Rotation * value;
    }

    void RefreshOrientation()
    {
        var place = agent.navPos;
        place.position = Transform.LocalPosition;
        rotation = OrientationAt(place);
        ApplyRotation(rotation);
    }

    void IClickReceiver.OnPassedClick(ClickPasser sender, RayHit hit) => (agent as IClickReceiver).OnPassedClick(sender, hit);
}
