namespace Varnhold.Skerrywar;

/// <summary>Makes soldiers stronger for a while who have rested in a house.</summary>
public sealed class HeroTraitAfterReplenish : HeroUpgradeAgentComponent<HeroTraitAfterReplenishComponent>
{
    /// <summary>Seconds for which the soldiers are stronger.</summary>
    public float upgradeTime = 20;

    public float maxHealthMultiply = 1, attackMultiply = 1;

    protected override void ConfigureComponent(Agent agent, HeroTraitAfterReplenishComponent component) =>
        (component.duration, component.healthMultiply, component.attackMultiply) = (upgradeTime, maxHealthMultiply, attackMultiply);
}

public sealed class HeroTraitAfterReplenishComponent : AgentComponent, ITreatResponder
{
    public float duration = 20, healthMultiply = 1, attackMultiply = 1;

    protected override void Setup()
    {
        if (GetAgent() is { } agent && !agent.treatResponders.Contains(this)) agent.treatResponders.Add(this);
    }

    public void OnTreatFinish() => StartRoutine(Boost(GetAgent()!), whileOff: true);    // also in the next house

    /// <summary>Makes one soldier stronger for a while. Each rest counts for itself.</summary>
    IEnumerator Boost(Agent agent)
    {
        var (health, attack) = ((healthMultiply - 1) * agent.maxHealth, (attackMultiply - 1) * agent.damageMultiplier);
        agent.AddMaxHealth(health);
        agent.damageMultiplier += attack;
        for (var end = Time.Now + duration; Time.Now < end;) yield return null;
        agent.AddMaxHealth(-health);
        agent.damageMultiplier -= attack;
    }
}
