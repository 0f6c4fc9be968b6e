namespace Varnhold.Skerrywar;

public sealed partial class Agent
{
    /// <summary>The weakest impulse that lifts an agent off the ground.</summary>
    const float leastLaunch = 0.9f;

    /// <summary>Takes a hit.</summary>
    /// <returns>Whether this hit killed the agent.</returns>
    public bool DealDamage(Attack attack)
    {
        var attacker = attack.attacker;
        if (attacker is not null && stun is { stunState.isActive: true }) attack.damage *= attacker.stunnedDamageMultiplier;
        attacker?.DealingDamage?.Invoke(attacker, this, attack);
        foreach (var responder in attackResponders) responder.ModifyAttack(ref attack);
        if (attack.ignored) return false;

        // However many blows hit an agent together, they don't throw it faster than the strongest alone.
        var strength = attack.knockback / Mass;
        var way = attack.direction.Normalised();
        var thrown = way * strength;
        Launch(attack, knockback + thrown);
        thrown -= way * Math.Max(0, Vector3.Dot(knockback + thrown, way) - strength);

        var killed = false;
        if (alive.isActive)
        {
            if (attack.damage > 0 || attack.knockback > 0) health -= attack.damage;
            killed = health <= 0 && canDie();
            if (killed) Die(attacker, ref attack);
            else Survive(attack, strength);
        }
        else thrown /= 2;
        knockback += thrown;

        attack.effect?.PlayAt(attack.position, -attack.direction.Flatten());
        if (attack.hasSound) FightSounds.PlayCombatEvent(attack.soundGroup, attack.soundEvent, this);
        attacker?.DamageDealt?.Invoke(attacker, this, attack);
        return killed;
    }

    void Launch(in Attack attack, Vector3 velocity)
    {
        var lift = attack.launchImpulse / (SizeFactor * SizeFactor);
        if (lift >= leastLaunch) ragdoller?.Launch(velocity with { Y = lift + Math.Max(0, velocity.Y) });
    }

    void Die(Agent? attacker, ref Attack attack)
    {
        attack.soundEvent = "Kill";
        attack.effect = PrefabManager.Instance.bloodSlash;
        if (collider is { } sphere) sphere.Radius /= 2;
        dead.Activate();
        squad.Alive()?.OnAgentDied(this);
        attacker?.squad.Alive()?.ReportKill(attacker, this);
    }

    void Survive(in Attack attack, float strength)
    {
        var goOn = true;
        for (var i = 0; goOn && i < postAttackResponders.Count; i++) postAttackResponders[i].PostAttack(attack, strength, ref goOn);
        FightSounds.PlayCombatEvent(hitSound, this);
    }
}
