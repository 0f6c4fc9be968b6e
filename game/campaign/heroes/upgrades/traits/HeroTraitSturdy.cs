namespace Varnhold.Skerrywar;

/// <summary>Stands like a rock: hits hardly push him, and never throw him. His spears push harder.</summary>
public sealed class HeroTraitSturdy : HeroUpgradeAgentComponent<HeroTraitSturdyComponent>
{
    const float spearKnockback = 1.25f;

    public override void ApplyToFigure(MonoHero figure, int level)
    {
        base.ApplyToFigure(figure, level);
        Follow(figure, static agent =>
        {
            if (agent.Get<Spear>() is { } spear) spear.attackSettings = spear.attackSettings.Times(new(1, spearKnockback, 1, 1));
        });
    }
}

public sealed class HeroTraitSturdyComponent : AgentComponent, IAttackResponder
{
    /// <summary>What is left of a hit's push and stun, and of its lift.</summary>
    public float knockbackFactor = 0.2f, launchFactor;

    protected override void Setup()
    {
        if (GetAgent() is { } agent && !agent.attackResponders.Contains(this)) agent.attackResponders.Add(this);
    }

    public void ModifyAttack(ref Attack attack)
    {
        attack.knockback *= knockbackFactor;
        attack.stun *= knockbackFactor;
        attack.launchImpulse *= launchFactor;
    }
}
