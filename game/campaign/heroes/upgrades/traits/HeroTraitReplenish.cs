namespace Varnhold.Skerrywar;

/// <summary>The squad rests in houses for a shorter or longer time.</summary>
public sealed class HeroTraitReplenish : HeroUpgradeDefinition
{
    public float replenishTimeMultiplier = 1;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        if (squad.upgradeManager.FindUpgrade<ReplenishAbility>() is { } replenish) replenish.replenishTime *= replenishTimeMultiplier;
    }
}
