using System.Globalization;
using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Tells what the player could do for his heroes now. Dots, locks and hints follow it, and it changes nothing.</summary>
public sealed class SuperUpgradesManager
{
    const int goldKey = 2;

    public static SuperUpgradesManager Instance { get; } = new();

    /// <summary>Whether the doubled reward of a skipped battle has been settled, so that no island has to be left for it.</summary>
    public bool doubleRewardHandled { get; set; }

    static PlayerData? Player => DataManager.Player;

    static List<HarbingerData> Heroes => Player?.GetKnownHarbingers() ?? [];

    // Who goes into the next battle

    static List<long> StoredLineup
    {
        get
        {
            var heroes = new List<long>();
            for (var place = 0; place < Conditions.mostHeroes; place++)
                if (long.TryParse(StoredPreferences.GetString(PlayerPrefKey.BattleHero, place), CultureInfo.InvariantCulture, out var hero))
                    heroes.Add(hero);
            return heroes;
        }
    }

    /// <summary>The heroes whom the player sent last. Before he has chosen any, the strongest count.</summary>
    public List<HarbingerData> GetLineupHeroes()
    {
        var (stored, heroes) = (StoredLineup, Heroes);
        return stored.Count == 0 ? [.. heroes.Take(Conditions.mostHeroes)]
            : [.. stored.Select(hero => heroes.Find(one => one.Uuid == hero)).OfType<HarbingerData>()];
    }

    public bool IsInLineup(long hero)
    {
        var stored = StoredLineup;
        return stored.Count == 0 ? Heroes.Take(Conditions.mostHeroes).Any(one => one.Uuid == hero) : stored.Contains(hero);
    }

    // What one hero could learn

    static bool CanPay(Thing[]? price) => Player?.CanPay(price) ?? false;

    static bool IsMilitia(HarbingerData hero) => hero.classJob == HeroClass.MILITIA;

    static IEnumerable<HeroClass> Classes => ClassJobInfo.Instance._table.Skip(1).Select(static row => (HeroClass)row.number);

    public bool CanChangeToClass(HarbingerData hero, HeroClass job) => IsMilitia(hero) && CanPay(Prices.OfClass(hero.Id, job));

    public bool CanChangeClass(HarbingerData hero) => Classes.Any(job => CanChangeToClass(hero, job));

    public bool CanUpgradeClass(HarbingerData hero) => CanPay(Prices.OfClassLevel(hero.Id, hero.classJob, hero.classLevel));

    public bool CanUpgradeHp(HarbingerData hero) => CanPay(Prices.OfAttribute(hero.Id, hero.hpLevel));

    public bool CanUpgradeAttack(HarbingerData hero) => CanPay(Prices.OfAttribute(hero.Id, hero.attackLevel));

    public bool CanUpgradeSkill(HarbingerData hero) =>
        !IsMilitia(hero) && !IsNextSkillLocked(hero) && CanPay(Prices.OfSkill(SkillOf(hero), hero.skill?.level ?? 0));

    public bool CanEquip(HarbingerData hero) =>
        hero.equip is null && Player is { } player
        && player.GetItemsSorted().Exists(static item => item is { useType: ItemKind.Gear, count: > 0 });

    /// <summary>Whether the hero can have his first class, or go on with his skill.</summary>
    public bool CanLearn(HarbingerData hero) => CanChangeClass(hero) || CanUpgradeSkill(hero);

    /// <summary>The skill that the hero has, or could learn first.</summary>
    public static int SkillOf(HarbingerData hero) => hero.skill?.Id ?? ClassJobInfo.Instance.Find((int)hero.classJob)?.Skill ?? 0;

    /// <summary>Whether something has to be done before the hero can go on with his skill.</summary>
    public bool IsNextSkillLocked(HarbingerData hero) => IsSkillLevelLocked(hero, (hero.skill?.level ?? 0) + 1);

    public bool IsSkillLevelLocked(HarbingerData hero, int level) =>
        Prices.OfSkill(SkillOf(hero), level - 1) is not null
        && !Conditions.IsSkillOpen(SkillOf(hero), level, hero.classLevel, IsWon);

    // What anybody of the line-up could learn

    public bool CanLineupUpJob() => GetLineupHeroes().Exists(CanChangeClass);

    public bool CanLineupUpStage() => GetLineupHeroes().Exists(CanUpgradeClass);

    public bool CanLineupUpAttack() => GetLineupHeroes().Exists(CanUpgradeAttack);

    public bool CanLineupUpHp() => GetLineupHeroes().Exists(CanUpgradeHp);

    public bool CanLineupUpSkill() => GetLineupHeroes().Exists(CanUpgradeSkill);

    public bool CanLineupUpEquip() => GetLineupHeroes().Exists(CanEquip);

    // What is new to the player

    /// <summary>Whether the player can give somebody a class for the first time.</summary>
    public bool CanFirstPromote() => Heroes is var heroes && heroes.TrueForAll(IsMilitia) && heroes.Exists(CanChangeClass);

    /// <summary>The place, among all classes but the militia, of the first one that somebody can learn.</summary>
    public int GetFirstAffordableJobIndex() =>
        !CanFirstPromote() ? 0 : Classes.ToList().FindIndex(job => CanChangeToClass(Heroes.Find(CanChangeClass)!, job));

    /// <summary>Whether somebody can learn a skill, and nobody has one yet.</summary>
    public bool CanFirstUpgradeSkill() =>
        Heroes is var heroes && !heroes.Exists(static hero => hero.skill is { level: > 0 }) && heroes.Exists(CanUpgradeSkill);

    static bool IsWon(int level) => Player?.FindLevelProgress(level) is { Won: true };

    static bool IsOpenAndUnwon(int level) => Player?.FindLevelProgress(level) is { Won: false };

    public bool IsLevelTwoUnwon() => IsOpenAndUnwon(2);

    /// <summary>Whether the player has his first gold key, and has not been told what it is for.</summary>
    public bool HasFirstGoldKey() =>
        Player?.CountItems(goldKey) > 0 && StoredPreferences.GetString(PlayerPrefKey.FirstHasGoldKey) == "False";

    /// <summary>Whether the player has come far enough for something that is not there from the beginning.</summary>
    public bool IsUnlocked(GameFunction function) => Conditions.IsOpen(function, IsWon);

    public bool IsOnHookUnlocked() => IsUnlocked(GameFunction.Harvest);

    /// <summary>Whether the last island that the player has won has opened the harvest.</summary>
    public bool IsOnHookJustUnlocked() => IsOnHookUnlocked() && IsOpenAndUnwon(Conditions.IslandThatOpens(GameFunction.Harvest) + 1);
}
