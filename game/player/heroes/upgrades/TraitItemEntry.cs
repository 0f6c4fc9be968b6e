namespace Varnhold.Skerrywar;

/// <summary>A trait as the server names it, with what this game knows of it.</summary>
public sealed class TraitItemEntry(int configId) : InfoRecord(configId, InfoKind.Trait)
{
    /// <summary>The trait's definition; null if this game doesn't know it.</summary>
    public HeroUpgradeDefinition? traitDefinition { get; } = Assets.All<HeroUpgradeDefinition>()
        .FirstOrDefault(definition => definition.typeEnum == HeroUpgradeTypeEnum.Trait && definition.ConfigId == configId);
}
