using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar;

/// <summary>An upgrade that a hero has, at one of its levels. It is stored by name.</summary>
/// <param name="level">The level; 0 is the first.</param>
[DumpAsText]
[method: JsonConstructor]
public sealed class SerializableHeroUpgrade(string name, int level)
{
    HeroUpgradeDefinition? found;

    [JsonInclude] internal string name = name;
    public int level = level;

    public SerializableHeroUpgrade(HeroUpgradeDefinition definition, int level = 0) : this(definition.Name, level) => found = definition;

    /// <summary>Whether the game still has such an upgrade. Without it, the members below can't be used.</summary>
    public bool isKnown => (found ??= Assets.Find<HeroUpgradeDefinition>(name)) is not null;

    [JsonIgnore]
    public HeroUpgradeDefinition definition =>
        isKnown ? found! : throw new KeyNotFoundException($"There is no upgrade \"{name}\" any more");

    public int cost => definition.CostAt(level);

    public bool hasNextLevel => level + 1 < definition.numLevels;

    public int nextLevelCost => hasNextLevel ? definition.CostAt(level + 1) : 0;

    // Terms

    public string nameTerm => definition.nameTerm;

    public string descriptionTerm => definition.DescriptionAt(level);

    public string prepurchaseTerm => definition.levels[level].prepurchaseDescription;

    public string baseDescriptionTerm => definition.descriptionTerm;

    public static SerializableHeroUpgrade? FromDefinition(HeroUpgradeDefinition? definition) => definition is null ? null : new(definition);

    public override string ToString() => $"{(isKnown ? definition.dbgName : name)} [{level}]";
}
