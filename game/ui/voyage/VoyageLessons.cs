using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar.UI;

/// <summary>Knows what the hero of a voyage can learn, and what was found for him.</summary>
static class VoyageLessons
{
    /// <summary>Keeps the numbers of different kinds of things apart.</summary>
    const int perKind = 100;

    /// <param name="choice">The thing that the player has chosen; 0 for none.</param>
    /// <returns>What the player reads, and the level that he can buy.</returns>
    public static (Lesson lesson, HeroUpgradeDefinitionWithLevel next) Of(SuperUpgradesCampaignProxy proxy, HeroDefinition hero,
        HeroUpgradeTypeEnum place, int choice)
    {
        var things = place != HeroUpgradeTypeEnum.Item ? [] : proxy.inventory.Select(static found => found.definition)
            .Where(thing => proxy.IsOpen(hero, thing, 0)).GroupBy(NumberOf).OrderBy(static same => same.Key).ToList();
        var choices = things.ConvertAll(same => new Lesson.Choice(same.Key, same.First().icon.Name, same.Count(),
            isDear: !proxy.CanBuy(hero, same.First(), 0), price: hero.GetPrice(same.First(), 0)));
        if (things.Find(same => same.Key == choice)?.First() is { } thing)
            return (new(thing.nameTerm, thing.descriptionTerm)
            {
                choices = choices, price = PriceOf(hero, thing, 0),
                action = IsGear(thing) ? "BUTTONS/Common/Equip" : "BUTTONS/Common/Use",
                hint = IsGear(thing) ? Lessons.KeepsIt(hero.nameTerm) : default(Words?),
            }, new(thing, 0));

        if (!hero.IsAlive) return (new(hero.nameTerm, Fate(hero))
        {
            choices = choices, raidersTitle = "HEROES/DRIVEN_OFF",
            raiders = [.. Enum.GetValues<VikingType>().Select(kind => ((int)kind, hero.GetStats().GetVikingsKilled((int)kind)))
                .Where(static driven => driven.Item2 > 0)],
        }, default);
        if (hero.GetSlotUpgrade(place) is not { } learnt)
            return (new("UI/Enhance/NotEquip", things.Count > 0 ? "HEROES/CHOOSE_GEAR" : "UPGRADES/TYPES/ITEM/DESCRIPTION")
            {
                choices = choices,
            }, default);

        var (record, next) = (hero.harbinger!, learnt.level + 1);
        var lesson = place switch
        {
            HeroUpgradeTypeEnum.Class => Class(record),
            HeroUpgradeTypeEnum.Skill => Lessons.Skill(record),
            _ => Lessons.Gear(record, record.equip!) with
            {
                changes = Lessons.Figures(hero.allUpgrades.Select(static own => own.definition), learnt.definition, next),
            },
        };
        return (lesson with
        {
            choices = choices,
            obstacle = null,
            thing = 0,
            film = null,
            price = learnt.hasNextLevel ? PriceOf(hero, learnt.definition, next) : null,
            discount = learnt.definition.typeEnum == hero.discountType ? hero.discount : 0,
            hint = hero.IsFatigued ? "VOYAGE/RESTS" : lesson.hint,
        }, new(learnt.definition, next));
    }

    /// <summary>A level in a class wakes no trait here. The hero has one for the whole voyage.</summary>
    static Lesson Class(HarbingerData hero)
    {
        var lesson = Lessons.Class(hero);
        return lesson with
        {
            story = WithoutTrait(lesson.story, hero.classLevel),
            next = lesson.next is { } next ? WithoutTrait(next, hero.classLevel + 1) : default(Words?),
        };

        Words WithoutTrait(Words text, int level) => level > 1 && TraitsAt(level) > TraitsAt(level - 1) ? "VOYAGE/BETTER_GEAR" : text;
        int TraitsAt(int level) => Conditions.TraitsOf(hero.Id, level).Count();
    }

    static Words Fate(HeroDefinition hero) => new Words("VOYAGE/FALLEN")
        .With("NAME", Profile.campaign!.levelStates.ElementAtOrDefault(hero.deathLevelIndex)?.title ?? Words.Plain("?"));

    static Thing[] PriceOf(HeroDefinition hero, HeroUpgradeDefinition definition, int level) =>
        [Thing.Resource(Proto.ResourceId.Gold, hero.GetPrice(definition, level))];

    static bool IsGear(HeroUpgradeDefinition thing) => thing.typeEnum == HeroUpgradeTypeEnum.Item;

    static int NumberOf(HeroUpgradeDefinition thing) => (int)thing.typeEnum * perKind + thing.ConfigId;
}
