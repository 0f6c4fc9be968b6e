using ControlledRandomness;

namespace Varnhold.Skerrywar;

/// <summary>A hero as the campaign and a battle know him: whether he can fight, what he can do, and how strong he is.</summary>
[DumpAsText]
public sealed class HeroDefinition(int id)
{
    /// <summary>The hero's row in the table of heroes.</summary>
    public readonly int id = id;

    /// <summary>The term of the hero's name.</summary>
    public string nameTerm = "";

    /// <summary>The colour that the hero's squad wears.</summary>
    public Colour color = Colour.Black;

    public HeroVoice? voice;

    /// <summary>What is known of the hero's looks: the parts of his face, their colours, and whether he is "Male" or "Female".</summary>
    [DumpHidden] public readonly PropertyBank properties = new();

    /// <summary>Number of the level on which the hero fell; -1 while he lives.</summary>
    public int deathLevelIndex = -1;

    /// <summary>Whether the hero belongs to the player.</summary>
    public bool recruited;

    public int coins;

    public SerializableHeroUpgrade? classUpgrade, itemUpgrade, skillUpgrade, traitUpgrade;

    /// <summary>Traits that last for a battle, and other upgrades without a place of their own.</summary>
    public readonly List<SerializableHeroUpgrade> extraUpgrades = [];

    /// <summary>All upgrades in a fixed order: class, skill, item, trait, then the others.</summary>
    public readonly List<SerializableHeroUpgrade> allUpgrades = [];

    /// <summary>How many islands the hero can defend before he needs a rest, and how many he has defended since the last one.</summary>
    public byte sortiesAllowed = 1, sortiesUsed;

    /// <summary>Share by which upgrades of one kind are cheaper for the hero.</summary>
    public float discount;

    public HeroUpgradeTypeEnum discountType = HeroUpgradeTypeEnum.Consumable;

    /// <summary>The hero's morale when the battle began.</summary>
    public int battleVitality;

    /// <summary>
    /// The hero's figure, which he shares with the copy of him that goes into battles. It follows the one whom it showed last.
    /// </summary>
    [DumpHidden] public MonoHero? monoHero;

    /// <summary>Factors on the damage that his soldiers deal, and on their health.</summary>
    public float attackMultiplier = 1, hpMultiplier = 1;

    /// <summary>The player's record of the hero.</summary>
    [DumpHidden] public HarbingerData? harbinger;

    /// <summary>What he has done so far; null if nobody keeps count.</summary>
    internal HeroStats? stats = new();

    public bool IsAlive { get; internal set; } = true;

    public bool IsOnRoster => recruited && IsAlive;

    /// <summary>Whether the player could win this hero.</summary>
    public bool IsAvailable => !recruited && IsAlive;

    public bool CanFight => recruited && IsAlive && sortiesUsed < sortiesAllowed;

    public bool IsFatigued => IsAlive && sortiesUsed >= sortiesAllowed;

    public bool HasSpareSorties => IsAlive && sortiesAllowed - sortiesUsed >= 2;

    public string GetLocalizedName() => LocalizationHelpers.Translate(nameTerm);

    public IHeroStats GetStats() => stats is { } own ? own : NullHeroStats.instance;

    public void AddVikingKills(VikingType type, int count) => GetStats().KilledViking((int)type, count);

    /// <summary>Sets whether the hero lives. A death counts once in the player's statistics.</summary>
    public void SetAlive(bool value)
    {
        if (IsAlive && !value)
        {
            Profile.user.stats.heroesDied++;
            if (Profile.campaign is { } campaign) campaign.stats.heroesDied++;
        }
        IsAlive = value;
    }

    /// <summary>The hero's level of an upgrade, where 0 is the first; -1 without it.</summary>
    public int GetUpgradeLevel(HeroUpgradeDefinition definition) =>
        allUpgrades.Find(upgrade => upgrade.definition == definition)?.level ?? -1;

    public bool HasUpgrade(HeroUpgradeDefinition definition) => allUpgrades.Exists(upgrade => upgrade.definition == definition);

    public SerializableHeroUpgrade? GetSlotUpgrade(HeroUpgradeTypeEnum type) => type switch
    {
        HeroUpgradeTypeEnum.Item => itemUpgrade,
        HeroUpgradeTypeEnum.Class => classUpgrade,
        HeroUpgradeTypeEnum.Skill => skillUpgrade,
        HeroUpgradeTypeEnum.Trait => traitUpgrade,
        _ => null,
    };

    /// <summary>The level of the hero's class, and so of his squad. The first one is 1; without a class it is 0.</summary>
    public int GetClassLevel() => classUpgrade?.level ?? 0;

    /// <summary>Gives the hero his upgrades, in place of all but his trait.</summary>
    public void SetUpgrades(bool isRecruited, HeroUpgradeDefinition? trait,
        HeroUpgradeDefinitionWithLevel classes, HeroUpgradeDefinitionWithLevel item = default)
    {
        recruited = isRecruited;
        skillUpgrade = itemUpgrade = classUpgrade = null;
        RebuildUpgradeList();
        if (classes.def is not null) SetSlotUpgrade(ref classUpgrade, classes.def, classes.level);
        if (trait is not null) SetSlotUpgrade(ref traitUpgrade, trait, 0);
        if (item.def is not null) SetSlotUpgrade(ref itemUpgrade, item.def, item.level);
    }

    /// <summary>Raises the upgrade in a place to a level. Only an empty place takes a new definition.</summary>
    public void SetSlotUpgrade(ref SerializableHeroUpgrade? slot, HeroUpgradeDefinition definition, int level)
    {
        slot ??= new(definition);
        slot.level = level;
        ApplyUpgrade(definition, level);
        RebuildUpgradeList();
    }

    public void SetSkillUpgrade(HeroUpgradeDefinition? definition, int level)
    {
        if (definition is null) return;
        skillUpgrade = null;
        SetSlotUpgrade(ref skillUpgrade, definition, level);
    }

    /// <summary>Adds a trait or another upgrade without a place of its own, or changes its level.</summary>
    public void SetExtraUpgrade(HeroUpgradeDefinition definition, int level)
    {
        var entry = extraUpgrades.Find(upgrade => upgrade.definition.typeEnum == definition.typeEnum
            && upgrade.definition.ConfigId == definition.ConfigId);
        if (entry is null) extraUpgrades.Add(entry = new(definition));
        entry.level = level;
        ApplyUpgrade(definition, level);
        RebuildUpgradeList();
    }

    public void ApplyUpgrade(HeroUpgradeDefinition definition, int level)
    {
        definition.ApplyToRecord(this, level);
        definition.ApplyRecordModifiers(this, level);
        if (monoHero.IsAlive() && monoHero.heroRecord == this) definition.ApplyToFigure(monoHero, level);
    }

    public void RebuildUpgradeList()
    {
        allUpgrades.Clear();
        foreach (var upgrade in (SerializableHeroUpgrade?[])[classUpgrade, skillUpgrade, itemUpgrade, traitUpgrade])
            if (upgrade is not null) allUpgrades.Add(upgrade);
        allUpgrades.AddRange(extraUpgrades);
    }

    public int GetPrice(HeroUpgradeDefinition definition, int level) => GetPrice(definition, level, out _);

    /// <summary>Price of an upgrade's level, in coins.</summary>
    public int GetPrice(HeroUpgradeDefinition definition, int level, out bool discounted)
    {
        discounted = definition.typeEnum == discountType;
        var price = definition.CostAt(level);
        return discounted ? Math.Max(0, (int)MathF.Ceiling((1 - discount) * price)) : Math.Max(0, price);
    }

    /// <summary>Buys a level of an upgrade for the hero, if there are enough coins.</summary>
    public bool BuyUpgrade(HeroUpgradeDefinition definition, int level, Wallet wallet)
    {
        var kind = definition.typeEnum;
        if (kind > HeroUpgradeTypeEnum.Consumable) throw new NotImplementedException($"unknown type : {kind}");
        if (!wallet.TrySpend(GetPrice(definition, level))) return false;
        switch (kind)
        {
            case HeroUpgradeTypeEnum.Item: SetSlotUpgrade(ref itemUpgrade, definition, level); break;
            case HeroUpgradeTypeEnum.Class: SetSlotUpgrade(ref classUpgrade, definition, level); break;
            case HeroUpgradeTypeEnum.Skill: SetSlotUpgrade(ref skillUpgrade, definition, level); break;
            default: ApplyUpgrade(definition, level); break;    // consumables are used up at once
        }
        return true;
    }

    public override string ToString()
    {
        var life = !IsAlive ? "dead" : recruited ? "recruited" : "available";
        var (trait, item) = (traitUpgrade is null ? "" : traitUpgrade.definition.dbgName + ", ",
            itemUpgrade is null ? "" : itemUpgrade + ", ");
        return $"[{id}] {GetLocalizedName()} : {(classUpgrade is null ? "Militia" : classUpgrade)}, {trait}{item}[{coins} coins] ({life})";
    }
}
