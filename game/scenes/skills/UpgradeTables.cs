using Proto;

namespace Varnhold.Skerrywar;

/// <summary>Makes all that heroes can learn or carry from the tables.</summary>
static class UpgradeTables
{
    /// <summary>
    /// What the levels of classes, skills and gear cost on a voyage, in its own coins, of which an island has about seven. Elsewhere the
    /// server knows the prices.
    /// </summary>
    static readonly int[] classPrices = [0, 4, 4, 5, 6, 8, 10, 12, 14, 16], skillPrices = [3, 8, 16], gearPrices = [0, 8, 16];

    /// <summary>Hammer and barn door. On voyages they are found later than other gear, and more seldom.</summary>
    static readonly int[] strongest = [4, 7];

    /// <summary>To be called once the tables are loaded. Further calls do nothing.</summary>
    public static void Prepare()
    {
        if (Assets.Find<HeroUpgradeType>() is not null) return;
        var types = Enum.GetValues<HeroUpgradeTypeEnum>().Select(static kind => Assets.Enter(new HeroUpgradeType
        {
            Name = kind.ToString(), typeEnum = kind, nameTerm = TermOf(kind, "NAME"), descriptionTerm = TermOf(kind, "DESCRIPTION"),
            unknownNameTerm = "UPGRADES/TYPES/UNKNOWN_NAME",
            unknownDescriptionTerm = kind is HeroUpgradeTypeEnum.Skill or HeroUpgradeTypeEnum.Trait
                ? TermOf(kind, "UNKNOWN") : "UPGRADES/TYPES/UNKNOWN_DESCRIPTION",
            startItemLockedTerm = "UPGRADES/TYPES/START_LOCKED", startItemUnlockedTerm = "UPGRADES/TYPES/START_UNLOCKED",
            canBeStartItem = kind is HeroUpgradeTypeEnum.Item or HeroUpgradeTypeEnum.Consumable or HeroUpgradeTypeEnum.Trait,
        })).ToDictionary(static type => type.typeEnum);

        for (var index = 1; index <= HeroInfo.Instance._table.Max(static hero => hero.VoiceId); index++)
            Assets.Enter(Voices.Of(index));

        foreach (var row in ClassJobInfo.Instance._table)
        {
            if (row.number == (int)HeroClass.MILITIA) continue;
            var soldier = Soldiers.ofClasses[(HeroClass)row.number];
            Enter(new HeroClassUpgradeDefinition { type = row.number, squadLevelTerms = [row.NameKey], minionAgentPrefab = soldier },
                HeroUpgradeTypeEnum.Class, row.number, row.NameKey, ClassLevels(row));
        }
        foreach (var row in SkillInfo.Instance._table)
            Enter(new(), HeroUpgradeTypeEnum.Skill, row.number, row.NameKey,
                Levels(skillPrices, row.Levels.Select(static level => SkillLevelInfo.Instance.Find(level)!.SkillDesc)));
        foreach (var row in EquipInfo.Instance._table)
        {
            var (gear, items) = (Traits.Gear(row.number), row.Levels.ConvertAll(static item => ItemInfo.Instance.Find(item)!));
            gear.infoSprite = Pictures.Named(items[0].Icon);
            if (Array.IndexOf(strongest, row.number) >= 0) gear.unlockValue = HeroUpgradeDefinition.UnlockValue.High;
            Enter(gear, HeroUpgradeTypeEnum.Item, row.number, items[0].Name,
                Levels(gearPrices, items.Select(static item => item.Describe)));
        }
        var traits = HeroInfo.Instance._table.SelectMany(static hero => hero.Traites).SelectMany(static place => place!.list);
        foreach (var number in traits.Distinct().Order())
        {
            var trait = Traits.Of(number);
            if (number != HarbingerData.thickArmour) trait.infoSprite = Pictures.Named($"trait-{number}");
            Enter(trait, HeroUpgradeTypeEnum.Trait, number, $"TABLE/TRAIT/{number}/NAME", [new(0, $"TABLE/TRAIT/{number}/TEXT")]);
        }
        Enter(new GrailUpgradeDefinition { infoSprite = Pictures.Named("warm-cup") }, HeroUpgradeTypeEnum.Consumable, 1,
            "UPGRADES/ITEMS/GRAIL/NAME", [new(0, "UPGRADES/ITEMS/GRAIL/TEXT")]);
        Enter(new CornucopiaUpgradeDefinition { infoSprite = Pictures.Named("full-basket") }, HeroUpgradeTypeEnum.Consumable, 2,
            "UPGRADES/ITEMS/CORNUCOPIA/NAME", [new(0, "UPGRADES/ITEMS/CORNUCOPIA/TEXT")]);

        void Enter(HeroUpgradeDefinition definition, HeroUpgradeTypeEnum kind, int configId, string nameTerm,
            IEnumerable<HeroUpgradeDefinition.Level> levels)
        {
            definition.Name = $"{kind} {configId} {definition.Name}".TrimEnd();
            (definition.ConfigId, definition.upgradeType) = (configId, types[kind]);
            (definition.nameTerm, definition.levels) = (nameTerm, [.. levels]);
            Assets.Enter(definition);
        }
    }

    /// <summary>The levels of a class, which count from 1.</summary>
    static IEnumerable<HeroUpgradeDefinition.Level> ClassLevels(ClassJobInfoItem job) =>
        Levels(classPrices, ClassLevelInfo.Instance._table.Where(row => row.Class == job.number).OrderBy(static row => row.Level)
            .Select(static row => row.DescKey).Prepend(job.DescKey));

    static IEnumerable<HeroUpgradeDefinition.Level> Levels(int[] prices, IEnumerable<string> descriptions) =>
        descriptions.Select((text, level) => new HeroUpgradeDefinition.Level(prices.ClampedAt(level), text, text));

    static string TermOf(HeroUpgradeTypeEnum kind, string what) => $"UPGRADES/TYPES/{kind.ToString().ToUpperInvariant()}/{what}";
}
