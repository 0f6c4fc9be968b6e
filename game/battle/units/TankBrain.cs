namespace Varnhold.Skerrywar;

/// <summary>
/// The brain of a huge raider who fights alone: he goes after enemies who come near, strikes until he is out of breath, and steps back for
/// a moment.
/// </summary>
public sealed class TankBrain : CloseCombatBrain
{
    /// <summary>How near an enemy has to come to be pursued, and how far he has to get to escape.</summary>
    const float pursuitDistance = 2, escapeDistance = 3;

    /// <summary>Share of his breath that comes back in a second.</summary>
    const float recovery = 0.2f;

    const float breakSeconds = 1;

    /// <summary>How much the camera shakes, for the damage that kills a usual soldier.</summary>
    const float shake = 0.05f;

    public float damageSetting = 1, knockbackSetting = 1;

    /// <summary>The breath that one swing takes.</summary>
    public float attackCost = 0.3f;

    public AudioEventReference swingSound = "Sfx/English/Sword/Swing";

    /// <summary>First part of the names of the sounds when he hits.</summary>
    public string hitSoundBank = "Sfx/English/Sword";

    [NotCloned] public float stamina = 1;

    public AgentState idleState { get; private set; } = null!;
    public AgentState pursuingState { get; private set; } = null!;
    public AgentState attackingState { get; private set; } = null!;
    public AgentState recoverState { get; private set; } = null!;

    protected override void Setup()
    {
        base.Setup();
        idleState = new("Idle", brainState, exclusive: true);
        pursuingState = new("Pursuing", brainState, exclusive: true);
        attackingState = new("Attacking", brainState, exclusive: true);
        recoverState = new("Recovering", brainState, exclusive: true);
        brainState.onVacant += () => idleState.Activate();
        idleState.AddUpdate(IdleUpdate);
        pursuingState.AddUpdate(PursueUpdate);
        recoverState.AddUpdate(RecoverUpdate);
        attackingState.AddUpdate(AttackUpdate);
        attackingState.onExit += ClearTarget;
        attackingState.onActiveChanged += agent.SuspendMoveAnimate;
        idleState.Activate();
    }

    void Breathe() => stamina = Maths.MoveTowards(stamina, 1, recovery * Time.Delta);

    void IdleUpdate()
    {
        Breathe();
        if (agent.ticks.Tick2())
        {
            if (agent.flowDistance < pursuitDistance)
            {
                pursuingState.Activate();
                return;
            }
            if (TryActions()) return;
        }
        currentOrder.ApplyOrder();
    }

    void PursueUpdate()
    {
        Breathe();
        agent.heading = agent.flowDirection;
        LookAlong(agent.flowDirection);
        if (!TryStartAttack(agent.FlowTarget) && agent.flowDistance > escapeDistance) idleState.Activate();
    }

    public bool TryStartAttack(Agent? at)
    {
        if (at is null || !agent.body.hopState.isActive || !CanStartAt(at)) return false;
        attackingState.Activate();
        BeginSwing(at);
        FightSounds.PlayCombatEvent(swingSound, this);
        return true;
    }

    void AttackUpdate()
    {
        if (!agent.AnimationFinished)
        {
            FollowTarget();
            return;
        }
        stamina -= attackCost;
        (stamina < 0 ? recoverState : pursuingState).Activate();
    }

    /// <summary>Called by the clip when the weapon hits.</summary>
    public void Hit()
    {
        if (attackingState.isActive && target.Alive() is { } victim && CanHit(victim))
        {
            var attack = MakeAttack(victim);
            victim.DealDamage(attack);
            CameraShaker.AddShake(attack.damage * shake / agent.damageMultiplier);
        }
        target = null;
    }

    public override Attack MakeAttack(Agent at) => Blow(at, damageSetting, knockbackSetting, hitSoundBank, effect: null);

    void RecoverUpdate()
    {
        LookAlong(agent.flowDirection);
        agent.heading -= agent.flowDirection * VectorUtility.Remap(agent.flowDistance, 0.2f, agent.Radius + 0.3f, 1, 0);
        if (recoverState.timeActive <= breakSeconds) return;
        stamina = 1;
        (agent.flowDistance < pursuitDistance ? pursuingState : idleState).Activate();
    }
}
