namespace Varnhold.Skerrywar;

/// <summary>Lets soldiers stand like rocks: hits hardly push them, and never throw them. Their spears push harder.</summary>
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
    /// <summary>Share of a hit's push and stun that is left, and of the force that lifts.</summary>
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
