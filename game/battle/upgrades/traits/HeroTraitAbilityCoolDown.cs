namespace Varnhold.Skerrywar.Upgrades;

/// <summary>Lets the squad's abilities of some kinds cool down faster or slower.</summary>
public sealed class HeroTraitAbilityCoolDown : SquadUpgradeDefinition
{
    /// <summary>Factor on the cooldown, applied once for each level.</summary>
    public float cooldownMultiplier = 1;

    public List<AbilitySource> abilityFrom = [];

    public override void ApplyToSquad(EnglishSquad squad, int level)
    {
        base.ApplyToSquad(squad, level);
        if (cooldownMultiplier == 1) return;
        var factor = MathF.Pow(cooldownMultiplier, level + 1);
        foreach (var ability in squad.upgradeManager.OfType<ActiveAbility>())
            if (ability.HasCooldown && abilityFrom.Contains(ability.abilityFrom)) ability.ScaleCooldown(factor);
    }
}
