namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Changes how often the squad can use its abilities, and how long it rests after them.</summary>
public sealed class HeroTraitAbilityModifier : HeroUpgradeDefinition
{
    /// <summary>For each ability that can be used so many times only.</summary>
    public int extraCharges;

    public float cooldownMultiplier = 1, replenishTimeMultiplier = 1;

    /// <summary>The squad never leaves an island before its time.</summary>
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
