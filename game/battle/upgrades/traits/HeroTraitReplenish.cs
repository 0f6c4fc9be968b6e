namespace Varnhold.Skerrywar;

/// <summary>Changes how long the squad rests in houses.</summary>
public sealed class HeroTraitReplenish : SquadUpgradeDefinition
{
    public float replenishTimeMultiplier = 1;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        if (squad.upgradeManager.FindUpgrade<ReplenishAbility>() is { } replenish) replenish.replenishTime *= replenishTimeMultiplier;
    }
}
