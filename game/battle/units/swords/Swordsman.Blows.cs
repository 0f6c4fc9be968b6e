namespace Varnhold.Skerrywar;

// How a swordsman strikes, and how two blades meet.
public sealed partial class Swordsman
{
    /// <summary>
    /// Two swordsmen who swing at each other clash if the attacker is not further ahead than this, as a share of the swing.
    /// </summary>
    const float clashWindow = 0.4f;

    const float clashStaminaCost = 0.5f;

    /// <summary>How much the camera shakes, for the damage that kills a usual soldier.</summary>
    const float shake = 0.03f;

    static readonly int clashAnim = Animator.Id("Clash");

    /// <summary>Begins a swing at an enemy within reach.</summary>
    public bool TryStartAttack(Agent? at, Func<Agent, bool>? filter = null)
    {
        if (at is null || !agent.body.hopState.isActive || !agent.aliveAndGrounded.isActive || !CanStartAt(at)) return false;
        if (filter is not null && !filter(at)) return false;
        attackingState.Activate();
        BeginSwing(at);
        FightSounds.PlayCombatEvent(swingSound, this);
        return true;
    }

    /// <summary>
    /// A soldier with a shield takes a last step towards an enemy as he begins to strike, except before an archer who aims at him.
    /// </summary>
    public bool ShieldAttackFilter(Agent candidate) => shield is null || IsAimedAtBy(candidate) || !TryStartAttack(candidate);

    bool IsAimedAtBy(Agent other) => other.brain is Archery { aimingState.isActive: true } archer
        && Vector3.Dot(archer.aimDirection, agent.worldPosition - other.worldPosition) > 0;

    void AttackUpdate()
    {
        if (agent.AnimationFinished) EndSwing(attackingState, attackStaminaCost);
        else FollowTarget();
    }

    /// <summary>Ends a swing. A soldier with enough stamina goes on at once.</summary>
    void EndSwing(AgentState state, float cost)
    {
        stamina -= cost;
        state.Deactivate();
        if (stamina > 0) TryStartAttack(agent.FlowTarget);
    }

    /// <summary>Lets the blade hit what is where the target should be.</summary>
    /// <returns>Whether the hit killed.</returns>
    public bool Strike()
    {
        if (target.Alive() is not { } victim || !attackingState.isActive || !CanHit(victim)) return false;
        var attack = MakeAttack(victim);
        CameraShaker.AddShake(attack.damage * shake / agent.damageMultiplier);
        agent.CountAttack();
        return victim.DealDamage(attack);
    }

    // Called by clips

    /// <summary>Called by the first hit of a double swing. A blade that has killed goes on to the next enemy.</summary>
    public void FirstHit()
    {
        if (Strike() && agent.FlowTarget is { } next) target = next;
    }

    public void Hit()
    {
        Strike();
        target = null;
    }

    public override Attack MakeAttack(Agent at)
    {
        var attack = Blow(at, DamageAtLevel, KnockbackAtLevel, hitSoundBank, PrefabManager.Instance.hitEffect);
        attack.stun = StunAtLevel;
        return attack;
    }

    /// <summary>Lets two swordsmen who swing at each other at almost the same moment meet blade to blade. Neither is hurt.</summary>
    public void ModifyAttack(ref Attack attack)
    {
        if (!attackingState.isActive || attack.source is not Swordsman { attackingState.isActive: true } other
            || target != other.agent) return;
        if (other.agent.animator.NormalisedTime - agent.animator.NormalisedTime >= clashWindow) return;
        var point = (agent.GetCentre() + other.agent.GetCentre()) / 2;
        PrefabManager.Instance.swordClash?.PlayAt(point, -attack.direction);
        attack.damage = 0;
        attack.soundEvent = "Clash";
        attack.effect = null;
        clashingState.Activate();
        other.clashingState.Activate();
        var clash = new Attack(0, agent.damageMultiplier, KnockbackAtLevel, 0, -attack.direction,
            point, this, agent.squad, hitSoundBank, effect: null);
        other.agent.DealDamage(clash with { soundEvent = "Clash" });
    }

    void OnClashEnter()
    {
        agent.PlayAnimation(clashAnim);
        DustParticles.Emit(agent.worldPosition);
        agent.body.slideState.Activate();
    }

    void ClashUpdate()
    {
        if (agent.AnimationFinished) EndSwing(clashingState, clashStaminaCost);
    }
}
