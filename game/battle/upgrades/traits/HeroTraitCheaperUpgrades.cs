namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Lets the hero pay less for upgrades of one kind.</summary>
public sealed class HeroTraitCheaperUpgrades : HeroUpgradeDefinition
{
    public HeroUpgradeTypeEnum affectsType = HeroUpgradeTypeEnum.Item;

    /// <summary>Share of the price that he saves.</summary>
    public float discount;

    public override void ApplyRecordModifiers(HeroDefinition hero, int level)
    {
        base.ApplyRecordModifiers(hero, level);
        (hero.discount, hero.discountType) = (discount, affectsType);
    }
}
