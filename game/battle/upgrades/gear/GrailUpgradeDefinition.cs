namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Brings a fallen hero back.</summary>
public sealed class GrailUpgradeDefinition : HeroUpgradeDefinition
{
    public override bool CanPurchaseLevel(HeroDefinition hero, int level) => hero.recruited && !hero.IsAlive;

    public override void ApplyToRecord(HeroDefinition hero, int level)
    {
        base.ApplyToRecord(hero, level);
        hero.SetAlive(true);
        hero.deathLevelIndex = -1;
        hero.monoHero.Alive()?.ShowAs(HeroLifeState.Alive);
    }
}
