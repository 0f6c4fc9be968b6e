using System.Globalization;
using Google.Protobuf;
using Proto;
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Bench.Battles;

/// <summary>
/// Looks after a player's heroes as a sensible one does: chooses who lands, gives them a class and gear, and buys the cheapest lesson that
/// makes them better, as long as there are coins.
/// </summary>
/// <param name="waitFor">Lets the game go on until something is true.</param>
sealed class Steward(Action<Func<bool>> waitFor)
{
    const int mostOfAClass = 2;

    /// <summary>How much stronger a squad is against raiders whom its class beats.</summary>
    const float gainOfClass = 0.8f;

    /// <summary>The traits of those who are born archers, infantry or pikemen.</summary>
    static readonly Dictionary<int, HeroClass> callings =
        new() { [13] = HeroClass.ARCHERY, [15] = HeroClass.INFANTRY, [14] = HeroClass.PIKEMEN };

    static PlayerData player => DataManager.Player!;

    public static double Coins => player.GetGold().count;

    // Who lands

    /// <summary>
    /// The strongest, rather of a class that the raiders fear, but at most two of each: one can do what others can't. Into his first battle
    /// the first hero goes alone.
    /// </summary>
    public List<HarbingerData> ChooseSquads(LevelSetting level)
    {
        if (Commander.talent == Talent.Mediocre)
            return [.. player.GetHarbingersSorted().OrderBy(static hero => hero.Id).Take(level.index == 1 ? 1 : Conditions.mostHeroes)];
        var chosen = new List<HarbingerData>();
        foreach (var hero in player.GetHarbingersSorted().OrderByDescending(Worth).ThenBy(static hero => hero.Id))
            if (chosen.Count < (level.index == 1 ? 1 : Conditions.mostHeroes)
                && (hero.classJob == HeroClass.MILITIA || chosen.Count(other => other.classJob == hero.classJob) < mostOfAClass))
                chosen.Add(hero);
        return chosen;

        float Worth(HarbingerData hero)
        {
            var prey = ClassLevelInfo.Instance._table.Find(row => row.Class == (int)hero.classJob)?.RestraintEnemy ?? [];
            return Strength(hero) * (1 + gainOfClass * level.enemies.Keys.Count(kind => prey.Contains((int)kind)) / level.enemies.Count);
        }
    }

    /// <summary>Chooses who lands, as if the player had done so in the line-up. On his first island he isn't asked.</summary>
    public List<HarbingerData> LineUp(LevelSetting level)
    {
        var chosen = ChooseSquads(level);
        for (var place = 0; place < Conditions.mostHeroes && level.index > 1; place++)
            StoredPreferences.SetString(PlayerPrefKey.BattleHero, place,
                place < chosen.Count ? chosen[place].Uuid.ToString(CultureInfo.InvariantCulture) : "");
        return chosen;
    }

    static float Strength(HarbingerData hero)
    {
        const int usualSize = 9;
        var trained = new HeroDefinition(hero.Id);
        hero.Strengthen(trained);
        var soldiers = usualSize + VitalityInfo.Of(hero.GetVitality())!.NumAdd;
        return trained.attackMultiplier * trained.hpMultiplier * soldiers * soldiers;
    }

    // What they learn

    /// <summary>Spends all that there is on those who are going to land on an island.</summary>
    public void Spend(LevelSetting level)
    {
        foreach (var hero in HeroInfo.Instance._table)
            if (player.FindHarbingerByConfigId(hero.number) is null && player.CanPay([Prices.OfHero(hero.number)]))
                Do(new HeroCompoundCommand(hero.number));
        foreach (var hero in ChooseSquads(level)) Dress(hero);
        while (Cheapest(ChooseSquads(level)) is { } buy && buy()) { }
    }

    /// <summary>Gives a hero without gear something that nobody carries.</summary>
    void Dress(HarbingerData hero)
    {
        if (hero.equip is not null) return;
        if (player.GetItemsSorted().Find(static item => item is { useType: Proto.ItemKind.Gear, count: > 0 }) is not { } thing) return;
        Do(new UseItemCommand(hero.Uuid, thing.Id));
    }

    /// <summary>How to buy the lesson for one of these heroes that takes the fewest coins. Nothing if he can pay none.</summary>
    Func<bool>? Cheapest(List<HarbingerData> heroes)
    {
        var lessons = new List<(long Coins, Func<bool> Buy)>();
        foreach (var hero in heroes)
        {
            if (hero.classJob == HeroClass.MILITIA)
            {
                var calling = HeroInfo.Instance.Find(hero.Id)!.Traites.SelectMany(static traits => traits!.list)
                    .Where(callings.ContainsKey).Select(static trait => callings[trait]).First();
                Offer(Prices.OfClass(hero.Id, calling), new UpgradeJobCommand(hero.Uuid, (int)calling));
                continue;
            }
            var skill = SuperUpgradesManager.SkillOf(hero);
            Offer(Prices.OfAttribute(hero.Id, hero.hpLevel), new UpgradeHpCommand(hero.Uuid));
            Offer(Prices.OfAttribute(hero.Id, hero.attackLevel), new UpgradeAttackCommand(hero.Uuid));
            Offer(Prices.OfClassLevel(hero.Id, hero.classJob, hero.classLevel), new UpgradeStageCommand(hero.Uuid));
            if (!SuperUpgradesManager.Instance.IsNextSkillLocked(hero))
                Offer(Prices.OfSkill(skill, hero.skill?.level ?? 0), new UpgradeSkillCommand(hero.Uuid, skill));
            if (hero.equip is { } gear) Offer(Prices.OfGear(gear.Id, gear.level), new UpgradeEquipCommand(hero.Uuid, gear.Id));
        }
        return lessons.OrderBy(static lesson => lesson.Coins).FirstOrDefault().Buy;

        void Offer<T>(Thing[]? price, ReplyCommand<T> lesson) where T : IMessage, new()
        {
            if (player.CanPay(price)) lessons.Add((price!.Where(IsCoins).Sum(static thing => thing.count), () => Do(lesson)));
        }
    }

    static bool IsCoins(Thing thing) => thing is { kind: ERewardType.ResourceType, id: (int)ResourceId.Gold };

    /// <returns>Whether the server has done it.</returns>
    bool Do<T>(ReplyCommand<T> command) where T : IMessage, new()
    {
        var (isDone, isOver) = (false, false);
        command.callback += _ => isDone = isOver = true;
        command.onFailure = _ => isOver = true;
        command.Send();
        waitFor(() => isOver);
        return isDone;
    }

    // What islands bring

    /// <summary>Collects what the villages have sent.</summary>
    public void Harvest() => Do(new AutoStoryRewardCommand());

    /// <summary>Takes what a won battle has brought.</summary>
    public void TakeSpoils() => Do(new BattleAcceptRewardCommand());

    public void OpenChapter(int chapter) => Do(new NextChapterCommand(chapter));

    /// <summary>Wins an island without a fight, with all its houses.</summary>
    public void Win(LevelSetting level)
    {
        const int houses = 4;
        var hero = player.GetHarbingersSorted()[0].Uuid;
        var battle = new BattleStartResponse();
        Do(new BattleStartCommand(level.index, [hero]) { callback = reply => battle = reply });
        Do(new BattleEndCommand(new()
        {
            StoryId = level.index, InstanceId = battle.InstanceId, IsWin = true,
            Hero = { new BattleUpdate { HeroUuid = hero, Survive = true } },
            House = { new Varnhold.Skerrywar.Protocol.House { Type = 1, RemainCount = houses } },
            MoneyReward = battle.MoneyRewardMaxValue + level.coinTarget,
        })
        { callback = static end => RewardManager.Instance.ApplyRewards(end.ExtraReward, showMenu: false) });
        TakeSpoils();
    }
}
