using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar;

/// <summary>An upgrade that a hero has, at one of its levels. It is stored by name.</summary>
public sealed class SerializableHeroUpgrade(HeroUpgradeDefinition definition, int level = 0)
{
    [JsonIgnore] public readonly HeroUpgradeDefinition definition = definition;

    /// <summary>0 is the first one.</summary>
    public int level = level;

    [JsonInclude] internal string name = definition?.Name ?? "";

    /// <summary>From a file. The definition is missing if there is no such upgrade any more, see <see cref="Known"/>.</summary>
    [JsonConstructor]
    internal SerializableHeroUpgrade(string name, int level) : this(Assets.Find<HeroUpgradeDefinition>(name)!, level) => this.name = name;

    public int cost => definition.CostAt(level);

    public bool hasNextLevel => level + 1 < definition.numLevels;

    public int nextLevelCost => hasNextLevel ? definition.CostAt(level + 1) : 0;

    // Terms

    public string nameTerm => definition.nameTerm;

    public string descriptionTerm => definition.DescriptionAt(level);

    public string prepurchaseTerm => definition.levels[level].prepurchaseDescription;

    public string baseDescriptionTerm => definition.descriptionTerm;

    public static SerializableHeroUpgrade? FromDefinition(HeroUpgradeDefinition? definition) => definition is null ? null : new(definition);

    /// <summary>Leaves out those of a stored list that this game doesn't have any more.</summary>
    internal static List<T> Known<T>(List<T> stored, Func<T, SerializableHeroUpgrade?> upgradeOf) => stored.FindAll(entry =>
    {
        var upgrade = upgradeOf(entry);
        if (upgrade?.definition is null) LoggerHelper.Warning($"There is no upgrade \"{upgrade?.name}\" any more");
        return upgrade?.definition is not null;
    });

    public override string ToString() => $"{definition.dbgName} [{level}]";
}
