using System.Text.Json.Serialization;
using Proto;

namespace Varnhold.Skerrywar;

/// <summary>A hero as the file of a voyage keeps him. What he does there has nothing to do with the player's own heroes.</summary>
public sealed class CrewMember : IJsonOnSerializing
{
    /// <summary>What the first heroes are who learn a class elsewhere. On a voyage everybody begins with one.</summary>
    static readonly HeroClass[] learnt = [HeroClass.PIKEMEN, HeroClass.INFANTRY, HeroClass.ARCHERY];

    /// <summary>Those who begin, and those who can be found on the way.</summary>
    static readonly int[] first = [1, 10, 11], later = [2, 3, 4, 5, 6, 7, 8, 9];

    public int id;
    public bool recruited;
    public bool isAlive = true;
    public int deathLevelIndex = -1;
    public byte sortiesAllowed = 1, sortiesUsed;
    public int soldiersLost, islandsVisited, islandsWon, vikingsKilled, timesFled, collectedCoins, bountiesCollected;

    /// <summary>How many raiders of each kind he has driven off.</summary>
    public int[] kindsKilled = [];

    /// <summary>How far he has come in his class and his skill, from 1 on.</summary>
    public int classLevel = 1, skillLevel = 1;

    public SerializableHeroUpgrade? gear;

    /// <summary>The trait with which he came along; null for his usual one.</summary>
    public SerializableHeroUpgrade? trait;

    /// <summary>The hero himself.</summary>
    [JsonIgnore] public HeroDefinition hero => field ??= Build();

    /// <summary>Everybody who can take part in a voyage.</summary>
    public static List<CrewMember> Muster() =>
        [.. first.Concat(later).Select(static id => new CrewMember { id = id, recruited = first.Contains(id) })];

    HeroDefinition Build()
    {
        var record = HarbingerData.Build(Describe())!;
        var built = record.BuildHeroDefinition();
        if ((trait?.definition ?? HeroUpgrades.Find(HeroUpgradeTypeEnum.Trait, HeroInfo.Instance.Find(id)!.Traites[0]!.list[0])) is { } own)
            Adopt(built, own);
        record.Strengthen(built);
        (built.recruited, built.IsAlive, built.deathLevelIndex) = (recruited, isAlive, deathLevelIndex);
        (built.sortiesAllowed, built.sortiesUsed) = (sortiesAllowed, sortiesUsed);
        var stats = built.GetStats();
        (stats.soldiersLost, stats.islandsVisited) = (soldiersLost, islandsVisited);
        for (var kind = 0; kind < kindsKilled.Length; kind++)
            if (kindsKilled[kind] > 0) stats.KilledViking(kind, kindsKilled[kind]);
        (stats.islandsWon, stats.vikingsKilled, stats.timesFled) = (islandsWon, vikingsKilled, timesFled);
        (stats.collectedCoins, stats.bountiesCollected) = (collectedCoins, bountiesCollected);
        return built;
    }

    /// <summary>Gives a hero a trait with what the table puts beside it: who never leaves an island wears thick armour.</summary>
    static void Adopt(HeroDefinition hero, HeroUpgradeDefinition trait)
    {
        hero.SetSlotUpgrade(ref hero.traitUpgrade, trait, 0);
        var place = HeroInfo.Instance._table.SelectMany(static row => row.Traites).First(place => place!.list.Contains(trait.ConfigId));
        foreach (var number in place!.list)
            if (number != trait.ConfigId) hero.SetExtraUpgrade(HeroUpgrades.Find(HeroUpgradeTypeEnum.Trait, number)!, 0);
    }

    /// <summary>The class in which he fights.</summary>
    [JsonIgnore]
    public HeroClass job =>
        (HeroClass)ConfigInfo.Of(Setting.FirstClasses)[id - 1] is var own and not HeroClass.MILITIA ? own : learnt[id - 1];

    Protocol.Hero Describe() => new()
    {
        Uuid = id, ConfigId = id, StageType = (int)job, StageLevel = classLevel, HpLevel = 1, AttackLevel = 1,
        Morale = ConfigInfo.Of(Setting.BestMorale)[0],
        Skill = new() { ConfigId = ClassJobInfo.Instance.Find((int)job)!.Skill, Level = skillLevel },
        Equip = gear is null ? null : new() { ConfigId = gear.definition.ConfigId, Level = gear.level + 1 },
    };

    /// <summary>Gives the hero a trait in place of his usual one.</summary>
    public void GiveTrait(HeroUpgradeDefinition definition)
    {
        trait = new(definition);
        hero.traitUpgrade = null;
        Adopt(hero, definition);
        if (hero.monoHero.Alive() is { } figure) figure.Show(hero, figure.seed);    // his soldiers would keep the usual one, too
    }

    /// <summary>Makes the hero as strong as he should be by what he has learnt and carries now.</summary>
    public void Strengthen()
    {
        (classLevel, skillLevel, gear) = (hero.classUpgrade!.level, hero.skillUpgrade!.level + 1, hero.itemUpgrade);
        hero.harbinger!.UpdateFrom(Describe());
        hero.harbinger.Strengthen(hero);
    }

    /// <summary>Takes down how the hero is now.</summary>
    public void OnSerializing()
    {
        (recruited, isAlive, deathLevelIndex) = (hero.recruited, hero.IsAlive, hero.deathLevelIndex);
        (sortiesAllowed, sortiesUsed) = (hero.sortiesAllowed, hero.sortiesUsed);
        var stats = hero.GetStats();
        (soldiersLost, islandsVisited) = (stats.soldiersLost, stats.islandsVisited);
        (islandsWon, vikingsKilled, timesFled) = (stats.islandsWon, stats.vikingsKilled, stats.timesFled);
        (collectedCoins, bountiesCollected) = (stats.collectedCoins, stats.bountiesCollected);
        kindsKilled = [.. Enumerable.Range(0, HeroStats.vikingKinds).Select(stats.GetVikingsKilled)];
    }
}
