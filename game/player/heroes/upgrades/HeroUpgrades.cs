namespace Varnhold.Skerrywar;

/// <summary>Everything that heroes can learn or carry, in a fixed order.</summary>
public static class HeroUpgrades
{
    public static IEnumerable<HeroUpgradeDefinition> All => Assets.All<HeroUpgradeDefinition>();

    /// <param name="configId">The upgrade's number in the table of its kind.</param>
    public static HeroUpgradeDefinition? Find(HeroUpgradeTypeEnum kind, int configId) =>
        All.FirstOrDefault(upgrade => upgrade.typeEnum == kind && upgrade.ConfigId == configId);
}
