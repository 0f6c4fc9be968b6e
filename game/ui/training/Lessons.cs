using Proto;
using Varnhold.Skerrywar.Protocol;
using Varnhold.Skerrywar.Upgrades;

namespace Varnhold.Skerrywar.UI;

/// <summary>Knows what a hero can learn, wear and use in each of his places.</summary>
static class Lessons
{
    /// <summary>The kinds of lessons that are named after what they teach.</summary>
    const string aClass = "UI/Enhance/Class", aSkill = "UI/Enhance/Skill";

    /// <param name="place">A trait stands for the hero himself.</param>
    /// <param name="choice">The class or thing that the player has chosen there; 0 for none.</param>
    public static Lesson Of(PlayerData player, HarbingerData hero, HeroUpgradeTypeEnum place, int choice) => place switch
    {
        HeroUpgradeTypeEnum.Attack => Strength("UI/enhance/Attack", "HEROES/ATTACK_TEXT", hero, hero.attackLevel,
            static row => row.AttackAdd, AttributeInfo.attackSprite, () => new UpgradeAttackCommand(hero.Uuid)),
        HeroUpgradeTypeEnum.Hp => Strength("UI/enhance/Hp", "HEROES/HEALTH_TEXT", hero, hero.hpLevel,
            static row => row.HpAdd, AttributeInfo.hpSprite, () => new UpgradeHpCommand(hero.Uuid)),
        HeroUpgradeTypeEnum.Skill => Skill(hero),
        HeroUpgradeTypeEnum.Class when hero.classJob == HeroClass.MILITIA => FirstClass(hero, choice),
        HeroUpgradeTypeEnum.Class => Class(hero),
        HeroUpgradeTypeEnum.Item => hero.equip is { } worn ? Gear(hero, worn) : FirstGear(player, hero, choice),
        HeroUpgradeTypeEnum.Consumable when player.FindItem(choice) is { count: > 0 } item => About(player, hero, item),
        _ => Using(player, hero, ItemEffect.Cheers, choice) ?? Hero(player, hero),
    };

    static Lesson Strength(Words name, Words story, HarbingerData hero, int level, Func<AttributeLevelInfoItem, int> bonus,
        string icon, Func<GameCommand> learn)
    {
        var (now, next) = (AttributeLevelInfo.Instance.Find(level), AttributeLevelInfo.Instance.Find(level + 1));
        return new(name, story)
        {
            level = level, price = Prices.OfAttribute(hero.Id, level), learn = learn,
            changes = [new(name, Bonus(now, bonus)!, Bonus(next, bonus), icon)],
        };
    }

    // Classes

    static Lesson FirstClass(HarbingerData hero, int choice)
    {
        var isInLineup = SuperUpgradesManager.Instance.IsInLineup(hero.Uuid);
        var choices = ClassJobInfo.Instance._table.Skip(1)
            .Select(row =>
            {
                var canPay = SuperUpgradesManager.Instance.CanChangeToClass(hero, (HeroClass)row.number);
                return new Lesson.Choice(row.number, LevelOf(row.number, 1)!.ArmsIcon, isMark: true,
                    isNews: canPay && isInLineup, isDear: !canPay, price: CoinsIn(Prices.OfClass(hero.Id, (HeroClass)row.number)!));
            }).ToList();
        if (ClassJobInfo.Instance.Find(choice) is not { } job)
            return new("TABLE/CLASS/Militia", "TABLE/Class/1_1") { type = aClass, choices = choices };
        return new(job.NameKey, job.DescKey)
        {
            type = aClass,
            choices = choices, raidersTitle = "HEROES/GOOD_AGAINST",
            raiders = [.. LevelOf(choice, 1)!.RestraintEnemy.Select(static raider => (raider, 0))],
            action = "UI/Enhance/Study", price = Prices.OfClass(hero.Id, (HeroClass)choice),
            learn = () => new UpgradeJobCommand(hero.Uuid, choice),
        };
    }

    static int CoinsIn(Thing[] price) =>
        (int)Array.Find(price, static thing => thing is { kind: ERewardType.ResourceType, id: (int)ResourceId.Gold }).count;

    internal static Lesson Class(HarbingerData hero)
    {
        var job = (int)hero.classJob;
        var (row, now, next) = (ClassJobInfo.Instance.Find(job)!, LevelOf(job, hero.classLevel), LevelOf(job, hero.classLevel + 1));
        return new(row.NameKey, next is null ? row.DescKey : now!.DescKey)
        {
            type = aClass, next = next?.DescKey is { } words ? words : default(Words?),
            level = hero.classLevel, price = Prices.OfClassLevel(hero.Id, hero.classJob, hero.classLevel),
            learn = () => new UpgradeStageCommand(hero.Uuid),
            hint = next is null ? default(Words?) : "HEROES/GEAR_ADDS",
            changes =
            [
                new("UI/enhance/Attack", Bonus(now, static row => row.AttackAdd)!, Bonus(next, static row => row.AttackAdd),
                    AttributeInfo.attackSprite),
                new("UI/enhance/Hp", Bonus(now, static row => row.HpAdd)!, Bonus(next, static row => row.HpAdd), AttributeInfo.hpSprite),
            ],
        };
    }

    internal static ClassLevelInfoItem? LevelOf(int job, int level) =>
        ClassLevelInfo.Instance._table.Find(row => row.Class == job && row.Level == level);

    /// <summary>A bonus of so many per mille, in whole per cent. What is left over is not promised.</summary>
    static string? Bonus<T>(T? row, Func<T, int> bonus) where T : class =>
        row is null ? null : "+" + Numerals.Percent(bonus(row) / 10 / 100.0);

    // Skills and gear

    internal static Lesson Skill(HarbingerData hero)
    {
        if (hero.classJob == HeroClass.MILITIA) return new("UI/SuperUpgrade/Empty", "UI/SuperUpgrade/NotKill") { type = aSkill };
        var (skill, level) = (SuperUpgradesManager.SkillOf(hero), hero.skill?.level ?? 0);
        var price = Prices.OfSkill(skill, level);
        return new(SkillInfo.Instance.Find(skill)!.NameKey, TextOf(Math.Max(level, 1)))
        {
            type = aSkill, next = price is null || level == 0 ? default(Words?) : TextOf(level + 1),
            level = level, price = price, changes = Figures(TraitsOf(hero), HeroUpgrades.Find(HeroUpgradeTypeEnum.Skill, skill), level),
            action = level == 0 ? "UI/Enhance/Study" : "BUTTONS/Common/Upgrade",
            obstacle = SuperUpgradesManager.Instance.IsNextSkillLocked(hero) ? WhatOpens(skill, level + 1) : default(Words?),
            learn = () => new UpgradeSkillCommand(hero.Uuid, skill),
        };

        Words TextOf(int level) => SkillLevelInfo.Instance.Find(skill * 100 + level)!.SkillDesc;
    }

    static Words WhatOpens(int skill, int level) => Conditions.OfSkill(skill, level) switch
    {
        (_, > 0 and var island) when LevelInfo.Instance.Find(island) is { } row =>
            new Words("UI/Enhance/Skill/Unlock2").With("Level", row.Number),
        var (classLevel, _) => new Words("UI/Enhance/Skill/Unlock1").With("Class", Numerals.Short(classLevel)),
    };

    internal static Lesson Gear(HarbingerData hero, EquipData worn)
    {
        var next = ItemInfo.Instance.Find(worn.Id * 100 + worn.level + 1);
        var isHandy = Conditions.TraitsOf(hero.Id, hero.classLevel).Contains(Prices.handy);
        return new(worn.name, worn.describe)
        {
            next = next is null ? default(Words?) : next.Describe,
            level = worn.level, price = Prices.OfGear(worn.Id, worn.level, isHandy), discount = isHandy ? Prices.handyDiscount : 0,
            changes = Figures(TraitsOf(hero), worn.definition, worn.level), action = "HEROES/IMPROVE_GEAR",
            learn = () => new UpgradeEquipCommand(hero.Uuid, worn.Id),
        };
    }

    static Lesson FirstGear(PlayerData player, HarbingerData hero, int choice)
    {
        var owned = player.GetItemsSorted().FindAll(static item => item is { useType: ItemKind.Gear, count: > 0 });
        var isInLineup = SuperUpgradesManager.Instance.IsInLineup(hero.Uuid);
        var choices = owned.ConvertAll(item => new Lesson.Choice(item.Id, item.icon, (int)item.count, isNews: isInLineup));
        if (owned.Find(item => item.Id == choice) is not { } chosen)
            return new("UI/Enhance/NotEquip", owned.Count > 0 ? "HEROES/CHOOSE_GEAR" : "UPGRADES/TYPES/ITEM/DESCRIPTION")
            { choices = choices, thing = owned.Count > 0 ? 0 : EquipInfo.Instance._table[0].Levels[0] };
        return new(chosen.name, chosen.describe)
        {
            thing = choice,
            choices = choices, changes = Figures(TraitsOf(hero), HeroUpgrades.Find(HeroUpgradeTypeEnum.Item, choice / 100), 0),
            hint = KeepsIt(hero.name),
            action = "BUTTONS/Common/Equip", price = [], learn = () => new UseItemCommand(hero.Uuid, choice),
        };
    }

    /// <summary>Said of all that can't be taken back, before it is done.</summary>
    internal static Words KeepsIt(Words hero) => new Words("HEROES/KEEPS_GEAR").With("NAME", hero);

    static IEnumerable<HeroUpgradeDefinition?> TraitsOf(HarbingerData hero) =>
        Conditions.TraitsOf(hero.Id, hero.classLevel).Select(static trait => HeroUpgrades.Find(HeroUpgradeTypeEnum.Trait, trait));

    /// <summary>What an ability reaches at a level and at the next one. Level 0 is an ability that has yet to be learnt.</summary>
    /// <param name="traits">Those of the hero, which may add to it.</param>
    internal static Lesson.Change[] Figures(IEnumerable<HeroUpgradeDefinition?> traits, HeroUpgradeDefinition? upgrade, int level)
    {
        var ability = upgrade?.AbilityPrefab?.GetBelow<ActiveAbility>(inactive: true);
        var spare = traits.OfType<HeroTraitAbilityModifier>().Sum(static trait => trait.extraCharges);
        (Words what, IReadOnlyList<float> values)? figures = ability switch
        {
            PikeChargeAbility charge => ("HEROES/REACH", [.. charge.levelSettings.Select(static one => one.range)]),
            ArcheryFocusAbility volley => ("HEROES/ARROWS", [.. volley.levelSettings.Select(static one => (float)one.ammo)]),
            PlungeAttackAbility leap => ("HEROES/DROP", [.. leap.levelSettings.Select(static one => one.maxHeight)]),
            BombAbility pot => ("HEROES/USES", [.. pot.settingsAtLevel.Select(one => (float)one.charges + spare)]),
            MineAbility pot => ("HEROES/USES", [.. pot.settingsAtLevel.Select(one => (float)one.charges + spare)]),
            InvulnerableAbility door => ("HEROES/LASTS", door.durationAtLevel),
            _ => null,
        };
        if (figures is not var (what, values)) return [];
        var next = level < values.Count ? Numerals.Short(values[level]) : null;
        if (level == 0) return [new(what, next!)];
        var now = Numerals.Short(values[level - 1]);
        return [new(what, now, next == now ? null : next)];    // a level may better something else
    }

    // The hero himself, and what he can use up

    static Lesson Hero(PlayerData player, HarbingerData hero)
    {
        var morale = (int)hero.GetVitality();
        var mood = new Words("UI/Enhance/VIT/TIP1").With("1", Numerals.Short(morale))
            + LocalizationHelpers.Translate(hero.GetVitalityEvaluateDesc());
        var effect = new Words(hero.GetVitalityEffectDesc()).With("2", hero.GetVitalityBonusValue());
        var canCheer = morale < HarbingerData.GetMaxVitality() && ADManager.HasInstance && ADManager.Instance.IsAvailable(Film.Cheer);
        var hope = morale < HarbingerData.GetMaxVitality() ? $"\n{HarbingerData.MoraleRises}" : "";
        return new("HEROES/MORALE", Words.Plain($"{mood}\n{effect}{hope}"))
        {
            film = canCheer ? Film.Cheer : null, price = canCheer ? [] : null, action = "DIALOG/WATCH_FILM",
            traits = [.. hero.traitsDesc.Select((trait, i) => new Lesson.Trait(trait.Replace("/TEXT", "/NAME"), trait,
                hero.traitUnlocked[i] ? "UI/Enhance/Active" : hero.traitsLockDesc[i]))],
            choices = Things(player, ItemEffect.Cheers), raidersTitle = "HEROES/DRIVEN_OFF",
            raiders = [.. player.GetKillRecord(hero.Uuid)?.Select(static kills => (kills.EnemyId, kills.Count)) ?? []],
        };
    }

    static List<Lesson.Choice> Things(PlayerData player, ItemEffect effect) =>
        [.. player.GetItemsSorted().Where(item => item.useEffectType == effect && item.count > 0)
            .Select(static item => new Lesson.Choice(item.Id, item.icon, (int)item.count))];

    static Lesson? Using(PlayerData player, HarbingerData hero, ItemEffect effect, int choice) =>
        player.FindItem(choice) is { count: > 0 } item && item.useEffectType == effect
            ? About(player, hero, item) with { choices = Things(player, effect) } : null;

    /// <summary>What one of the player's things is for, and what can be done with it now.</summary>
    static Lesson About(PlayerData player, HarbingerData hero, ItemData item)
    {
        var about = new Lesson(item.name, item.describe) { thing = item.Id };
        if (item.jumpType == ItemPlace.Market)
            return about with
            {
                action = "BUTTONS/Common/Use",
                price = [],
                visit = static () => SuperUpgradeMenuShopContainer.instance.OpenMenu(),
                obstacle = SuperUpgradesManager.Instance.IsUnlocked(GameFunction.Market) ? default(Words?) : "Error/TIPS/Jump",
            };
        if (item.useType == ItemKind.Gear)
            return hero.equip is null ? FirstGear(player, hero, item.Id) with { choices = [] }
                : about with { hint = new Words("HEROES/HAS_GEAR").With("NAME", (Words)hero.name) };
        if (item.useEffectType == ItemEffect.None) return about;
        var newClass = ClassJobInfo.Instance.Find((int)Growth.ClassAfter(hero.classJob))!;
        return about with
        {
            action = "BUTTONS/Common/Use",
            price = [Thing.Item(item.Id, 1)],
            learn = () => new UseItemCommand(hero.Uuid, item.Id),
            doubt = item.useEffectType == ItemEffect.ChangesClass
                ? new Words("Error/TIPS/Transfer").With("CLASS", (Words)newClass.NameKey) : default(Words?),
            obstacle = item.useEffectType == ItemEffect.Cheers
                ? hero.GetVitality() < HarbingerData.GetMaxVitality() ? default(Words?)
                    : new Words("HEROES/MERRY").With("NAME", (Words)hero.name)
                : hero.classJob == HeroClass.MILITIA ? "HEROES/NO_CLASS" : default(Words?),
        };
    }
}
