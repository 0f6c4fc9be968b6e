using System.Text.Json.Serialization;

namespace Varnhold.Skerrywar.ProfileInternals;

/// <summary>All upgrades that the player has ever met, and those with which new heroes may begin.</summary>
public sealed class MetaInventory
{
    [DumpAsText]
    public sealed class UpgradeEntry
    {
        public SerializableHeroUpgrade upgrade = null!;

        /// <summary>Whether new heroes begin with the upgrade.</summary>
        public bool isStarting;

        /// <summary>Whether the player has yet to look at the upgrade.</summary>
        public bool isNew = true;

        [JsonIgnore]
        public int level
        {
            get => upgrade.level;
            set => upgrade.level = value;
        }

        public override string ToString() => $"{upgrade.definition.uniqueId} [level {level}], isStarting = {isStarting}, isNew = {isNew}";
    }

    [JsonInclude] internal List<UpgradeEntry> upgrades = [];

    readonly List<HeroUpgradeDefinition> startItems = [], startTraits = [];
    bool isSorted;

    /// <summary>Items and consumables with which new heroes may begin.</summary>
    [JsonIgnore] public IReadOnlyList<HeroUpgradeDefinition> startingItems => Sorted(startItems);

    [JsonIgnore] public IReadOnlyList<HeroUpgradeDefinition> startingTraits => Sorted(startTraits);

    public UpgradeEntry? FindEntry(HeroUpgradeDefinition definition) =>
        Sorted(upgrades).Find(entry => entry.upgrade.definition == definition);

    /// <summary>Sorts a list. The file is read before the game knows its upgrades, so this happens at first use.</summary>
    List<T> Sorted<T>(List<T> list)
    {
        if (isSorted) return list;
        isSorted = true;
        foreach (var lost in upgrades.Where(static entry => entry.upgrade is not { isKnown: true }).ToList())
        {
            LoggerHelper.Warning($"There is no upgrade \"{lost.upgrade?.name}\" any more, so the player loses it");
            upgrades.Remove(lost);
        }
        RebuildStartingLists();
        return list;
    }

    public bool TryGetEntry(HeroUpgradeDefinition definition, out int level, out bool isNew, out bool isStarting)
    {
        var entry = FindEntry(definition);
        (level, isNew, isStarting) = (entry?.level ?? -1, entry?.isNew ?? false, entry?.isStarting ?? false);
        return entry is not null;
    }

    public bool IsStarting(HeroUpgradeDefinition definition) => FindEntry(definition) is { isStarting: true };

    /// <summary>Adds an upgrade that the player has met. One with a higher level than before counts as new.</summary>
    public void Merge(HeroUpgradeDefinition definition, int level, bool starting)
    {
        if (FindEntry(definition) is { } entry)
        {
            entry.isNew |= level > entry.level || starting != entry.isStarting;
            (entry.level, entry.isStarting) = (Math.Max(entry.level, level), starting);
        }
        else upgrades.Add(new() { upgrade = new(definition, level), isStarting = starting });
        if (starting) AddStarting(definition);
    }

    public void AddStarting(HeroUpgradeDefinition definition)
    {
        var list = definition.typeEnum switch
        {
            HeroUpgradeTypeEnum.Item or HeroUpgradeTypeEnum.Consumable => startItems,
            HeroUpgradeTypeEnum.Trait => startTraits,
            _ => null,
        };
        if (list is null) LoggerHelper.Error($"HeroUpgrade '{definition}' cannot be a starting item");
        else if (!list.Contains(definition)) list.Add(definition);
    }

    public void RebuildStartingLists()
    {
        startItems.Clear();
        startTraits.Clear();
        foreach (var entry in upgrades)
            if (entry.isStarting) AddStarting(entry.upgrade.definition);
    }

    public void SetNew(HeroUpgradeDefinition definition, bool isNew)
    {
        if (FindEntry(definition) is { } entry) entry.isNew = isNew;
    }

    public void ClearNew()
    {
        foreach (var entry in upgrades) entry.isNew = false;
    }
}
