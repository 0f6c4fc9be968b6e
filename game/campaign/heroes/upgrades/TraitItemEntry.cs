namespace Varnhold.Skerrywar;

/// <summary>A trait that the server has given.</summary>
public sealed class TraitItemEntry(int configId) : InfoRecord(configId, InfoKind.Trait)
{
    /// <summary>Null if this game doesn't know the trait.</summary>
    public HeroUpgradeDefinition? traitDefinition { get; } = Assets.All<HeroUpgradeDefinition>()
        .FirstOrDefault(definition => definition.typeEnum == HeroUpgradeTypeEnum.Trait && definition.ConfigId == configId);
}
