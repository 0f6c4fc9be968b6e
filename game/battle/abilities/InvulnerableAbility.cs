namespace Varnhold.Skerrywar;

/// <summary>For a while, blows do the squad no harm and hardly push it back.</summary>
public sealed class InvulnerableAbility : ActiveAbility, IAttackResponder
{
    /// <summary>What is left of a blow's push.</summary>
    const float firmness = 0.2f;

    /// <summary>In seconds.</summary>
    public float[] durationAtLevel = [5];

    SquadParticleDistributer? particles;

    protected override void Initialise()
    {
        base.Initialise();
        _effectDuration = durationAtLevel.ClampedAt(level);
        particles = Get<SquadParticleDistributer>();
        particles?.squad = squad;
    }

    public override void Activate()
    {
        particles?.Enabled = true;
        foreach (var agent in squad.agents) Protect(agent);
        squad.onAgentCreated += Protect;
        Use();
    }

    protected override void OnEffectEnd()
    {
        base.OnEffectEnd();
        particles?.Enabled = false;
        foreach (var agent in squad.agents) agent.attackResponders.Remove(this);
        squad.onAgentCreated -= Protect;
    }

    void Protect(Agent agent) => agent.attackResponders.Add(this);

    public void ModifyAttack(ref Attack attack)
    {
        if (!IsActive) return;
        attack.damage = attack.launchImpulse = 0;
        attack.direction.Y = 0;
        attack.knockback *= firmness;
    }
}
