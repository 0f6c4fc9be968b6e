namespace Varnhold.Skerrywar;

/// <summary>Protects the squad for a while: blows do it no harm and hardly push it back.</summary>
public sealed class InvulnerableAbility : ActiveAbility, IAttackResponder
{
    /// <summary>Share of a blow's push that is left.</summary>
    const float firmness = 0.2f;

    /// <summary>Seconds that the effect lasts, by the level of the ability.</summary>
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
