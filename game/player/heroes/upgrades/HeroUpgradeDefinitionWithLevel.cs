namespace Varnhold.Skerrywar;

/// <summary>One level of an upgrade. Sorted, the cheapest comes first. It may be empty.</summary>
public readonly record struct HeroUpgradeDefinitionWithLevel(HeroUpgradeDefinition? def, int level)
    : IComparable<HeroUpgradeDefinitionWithLevel>
{
    public HeroUpgradeDefinitionWithLevel(SerializableHeroUpgrade upgrade) : this(upgrade.definition, upgrade.level) { }

    public int cost => def!.CostAt(level);

    public int CompareTo(HeroUpgradeDefinitionWithLevel other) =>
        cost != other.cost ? cost.CompareTo(other.cost)
        : string.Compare(def!.uniqueId, other.def!.uniqueId, StringComparison.CurrentCulture);
}
