namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Changes how often the squad can use its abilities, and how long they cool down.</summary>
public sealed class HeroTraitAbilityModifier : SquadUpgradeDefinition
{
    /// <summary>Further uses of each ability whose uses are limited.</summary>
    public int extraCharges;

    public float cooldownMultiplier = 1, replenishTimeMultiplier = 1;

    /// <summary>Whether the squad never leaves an island before the end of the battle.</summary>
    public bool banEvac;

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        var abilities = squad.upgradeManager;
        foreach (var ability in abilities.OfType<ActiveAbility>())
        {
            if (extraCharges != 0 && ability.HasChargeLimit) ability.AddCharges(extraCharges);
            if (cooldownMultiplier != 1 && ability.HasCooldown) ability.ScaleCooldown(cooldownMultiplier);
        }
        if (abilities.FindUpgrade<ReplenishAbility>() is { } replenish) replenish.replenishTime *= replenishTimeMultiplier;
        if (banEvac) abilities.FindUpgrade<EvacuateAbility>()?.Block(HeroTraitNoFlee.reasonTerm);
    }
}
