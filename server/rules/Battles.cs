using System.Security.Cryptography;

namespace Varnhold.Skerrywar.Server;

/// <summary>
/// Who may fight where, what it costs, and what comes of it. The game says how a battle went, and is believed within what is possible.
/// </summary>
static class Battles
{
    /// <summary>
    /// The part of a raid that has to have landed before somebody can lose to it. Whoever is back earlier has given up: he gets neither
    /// coins nor his bread. Even the worst player of the bench for careers has always held out for more.
    /// </summary>
    const double leastFight = 0.5;

    /// <summary>Coins that a victory may bring beside those of the raiders: houses hold up to 12, and four magpies find as many.</summary>
    const int coinsBesideThePurse = 30;

    /// <summary>
    /// Coins that lost battles bring in a day. Who plays badly on the last islands, always loses, and begins again after half a minute,
    /// comes to 37 a minute, and at best to 48: 14,400 in five hours.
    /// </summary>
    const int mostCoinsOfLostBattles = 15_000;

    /// <summary>Milliseconds by which the clocks of two servers may differ that hear of the same battle.</summary>
    const long clocksDiffer = 60_000;

    /// <summary>Milliseconds between two reports of a game in which somebody plays.</summary>
    const long reportsApart = 10_000;

    public static BattleStartResponse Start(Turn turn, BattleStartRequest request)
    {
        var player = turn.player;
        var (row, _) = Islands.Find(turn, request.StoryId);
        if (request.HeroUuid.Count is < 1 or > Conditions.mostHeroes || request.HeroUuid.Distinct().Count() != request.HeroUuid.Count)
            throw new Refusal(Reason.Failed);
        var heroes = request.HeroUuid.Select(uuid => Heroes.Find(turn, uuid)).ToList();

        Abandon(turn);
        turn.Pay([Prices.OfBattle], Reason.NoBread);
        player.battle = new OpenBattle
        {
            instance = BitConverter.ToInt64(RandomNumberGenerator.GetBytes(8)) & long.MaxValue,
            started = turn.now,
            lastReport = turn.now,
            island = request.StoryId,
            heroes = [.. request.HeroUuid],
            breadPaid = (int)Prices.OfBattle.count,
        };
        var reply = new BattleStartResponse
        {
            InstanceId = player.battle.instance,
            AttackAddition = Growth.usualAttack + player.attackBonus,
            MoneyRewardMaxValue = Purse(row),
            Hero = { heroes.Select(hero => Enter(turn, hero)) },
            Monster = { Strengths(row).Select(static raider => new Protocol.MonsterInfo { Type = raider.kind, Level = raider.strength }) },
        };
        player.attackBonus = 0;
        GiveForgottenSpoils(turn);      // last, since it tells all that the player has
        return reply;
    }

    static BattleHero Enter(Turn turn, OwnedHero hero) => new()
    {
        HeroUuid = hero.uuid,
        Morale = Heroes.Mood(turn, hero),
        HpLevel = hero.hpLevel,
        AttackLevel = hero.attackLevel,
        Skill = hero.SkillMessage(),
        CharacterId = { Conditions.TraitsOf(hero.id, hero.classLevel) },
    };

    static IEnumerable<(int kind, int strength)> Strengths(LevelInfoItem row) =>
        row.Enemies.OfType<IntegerList>().Select(static raider => (raider.list[0], raider.list[1]));

    /// <summary>The coins that the raiders of an island carry.</summary>
    static int Purse(LevelInfoItem row) => ProduceInfo.Instance.Find(row.NormalReward[0])!.Product[0]!.list[2];

    public static IMessage? Update(Turn turn, BattleUpdateRequest request)
    {
        if (turn.player.battle is not { } battle || battle.instance != request.InstanceId) throw new Refusal(Reason.Failed);
        foreach (var (hero, strain) in Strains(battle, request.Hero)) battle.strains[hero] = strain;
        FollowClock(turn, battle);
        return null;
    }

    /// <summary>
    /// Notes that the game has reported. If the clock was put back since the last time, that counts as the usual time between two reports.
    /// </summary>
    static void FollowClock(Turn turn, OpenBattle battle)
    {
        var back = battle.lastReport - turn.now;
        if (back > clocksDiffer) battle.started -= back + reportsApart;
        battle.lastReport = turn.now;
    }

    /// <summary>The reports of heroes who are in this battle, each once.</summary>
    static IEnumerable<BattleUpdate> Reports(OpenBattle battle, IEnumerable<BattleUpdate> reports) =>
        reports.Where(report => battle.heroes.Contains(report.HeroUuid)).DistinctBy(static report => report.HeroUuid);

    static IEnumerable<(long hero, Strain strain)> Strains(OpenBattle battle, IEnumerable<BattleUpdate> reports) =>
        Reports(battle, reports).Select(static report => (report.HeroUuid, new Strain
        {
            deaths = Math.Clamp(report.Deaths, 0, 100),
            attacks = Math.Clamp(report.AttackCount, 0, 100_000),
            isLost = !report.Survive,
        }));

    public static BattleEndResponse End(Turn turn, BattleEndRequest request)
    {
        var player = turn.player;
        if (player.battle is not { } battle || battle.instance != request.InstanceId || battle.island != request.StoryId)
            throw new Refusal(Reason.Failed);
        var (row, record) = Islands.Find(turn, battle.island);
        FollowClock(turn, battle);
        var landed = LandedAfter(turn, battle, turn.Since(battle.started));
        if (request.IsWin && landed < 1) throw new Refusal(Reason.Failed);      // the game asks the player to try again
        player.battle = null;

        var reply = new BattleEndResponse();
        foreach (var (uuid, strain) in Strains(battle, request.Hero))
        {
            var hero = Heroes.Find(turn, uuid);
            Heroes.Tire(turn, hero, strain, request.IsWin);
            reply.Hero.Add(new BattleUpdate { HeroUuid = uuid, Morale = Heroes.Mood(turn, hero), Survive = !strain.isLost });
        }

        var kills = CountKills(turn, battle, (int)(2 * row.Raiders * landed), row, request.Hero);
        if (!request.IsWin)
        {
            reply.Reward = turn.Give([Thing.Resource(ResourceId.Gold, CoinsOfLoss(turn, row, landed, request.MoneyReward))]);
            GiveBreadBack(turn, battle, landed);
            reply.StoryInfo.Add(record.ToMessage(battle.island));
            return reply;
        }

        var coins = Thing.Resource(ResourceId.Gold, Math.Clamp(request.MoneyReward, 0, Purse(row) + coinsBesideThePurse));
        List<Thing> spoils = [coins, .. row.NormalReward.Skip(1).SelectMany(turn.Open)];
        if (!record.isWon)
        {
            spoils.AddRange(row.FirstReward.SelectMany(turn.Open));
            if (StageExReward.Instance._table.FindLast(extra => extra.LevelIndex == battle.island) is { } extra)
                reply.ExtraReward = turn.Give(extra.Dropid);
        }
        Islands.Count(turn);
        spoils.AddRange(EarnStars(turn, row, record, battle, request));
        (record.isWon, record.kills) = (true, kills);
        player.spoils = new Spoils { island = battle.island, things = spoils };

        reply.Reward = turn.Describe(spoils);
        reply.StoryInfo.Add(record.ToMessage(battle.island));
        reply.StoryInfo.Add(Islands.OpenWays(player).Select(next => player.islands[next].ToMessage(next)));
        return reply;
    }

    /// <summary>The part of a battle's raid that can have landed after some time, from 0 to 1. It comes one ship after the other.</summary>
    static double LandedAfter(Turn turn, OpenBattle battle, long milliseconds) =>
        turn.isAtHome || LevelInfo.Instance.Find(battle.island) is not { AllLanded: > 0 } row ? 1
            : Math.Clamp(milliseconds / (row.AllLanded * 1000.0), 0, 1);

    /// <summary>The coins that a lost battle brings: what fallen raiders carried.</summary>
    static int CoinsOfLoss(Turn turn, LevelInfoItem row, double landed, int reported)
    {
        var today = turn.player.today;
        var most = landed < leastFight ? 0 : (int)(Purse(row) * landed);
        if (!turn.isAtHome) most = Math.Min(most, mostCoinsOfLostBattles - today.coinsOfLostBattles);
        var coins = Math.Clamp(reported, 0, most);
        today.coinsOfLostBattles += coins;
        return coins;
    }

    static List<Thing> EarnStars(Turn turn, LevelInfoItem row, IslandRecord record, OpenBattle battle, BattleEndRequest request)
    {
        var squadsLost = battle.heroes.Length - Reports(battle, request.Hero).Count(static report => report.Survive);
        var housesLost = request.House.Sum(static house => Math.Clamp(house.CollapsedCount, 0, 100));
        var gifts = new List<Thing>();
        var earned = 0;
        for (var star = 0; star < row.StarConditions.Count; star++)
        {
            var condition = StarCondtionInfo.Instance.Find(row.StarConditions[star])!;
            var isMet = condition.ConditonType switch
            {
                1 => true,
                2 => squadsLost <= condition.ConditonParam,
                3 => housesLost <= condition.ConditonParam,
                _ => false,
            };
            if (!isMet || record.stars[star] != 0) continue;
            record.stars[star] = 1;
            earned++;
            gifts.AddRange(row.StarReward[star]!.list.SelectMany(turn.Open));
        }
        if (housesLost == 0) record.houses = SavedHouses(row, request.House);
        if (earned > 0) Tasks.Advance(turn, TaskType.GetStar, earned);
        return gifts;
    }

    /// <summary>
    /// How many houses of each type were saved. One is worth as many coins as its type says, and all of an island together no more than two
    /// for each and one besides.
    /// </summary>
    static int[] SavedHouses(LevelInfoItem row, IEnumerable<House> reports)
    {
        var (houses, worth) = (new int[HouseTypeInfo.Instance.Count], 2 * row.Houses + 1);
        foreach (var report in reports)
        {
            if (report.Type < 1 || report.Type > houses.Length) continue;
            var saved = Math.Clamp(report.RemainCount, 0, Math.Min(row.Houses - houses.Sum(), worth / report.Type));
            houses[report.Type - 1] += saved;
            worth -= saved * report.Type;
        }
        return houses;
    }

    /// <summary>
    /// Only raiders that land on this island can have been driven off there. How many come is left to chance, so twice as many as usual
    /// are believed.
    /// </summary>
    static int[] CountKills(Turn turn, OpenBattle battle, int most, LevelInfoItem row, IEnumerable<BattleUpdate> reports)
    {
        var all = new int[Proto.MonsterInfo.Instance._table.Count + 1];    // kinds are counted from 1
        foreach (var report in Reports(battle, reports))
        {
            var hero = Heroes.Find(turn, report.HeroUuid);
            if (hero.kills.Length < all.Length) Array.Resize(ref hero.kills, all.Length);
            foreach (var (kind, _) in Strengths(row))
            {
                var reported = report.Monster.Where(raider => raider.Type == kind).Sum(static raider => (long)raider.KillCount);
                var kills = (int)Math.Clamp(reported, 0, most - all.Sum());
                hero.kills[kind] += kills;
                all[kind] += kills;
            }
        }
        Credit(turn, all);
        return all;
    }

    static void Credit(Turn turn, int[] kills)
    {
        for (var kind = 1; kind < kills.Length; kind++)
            if (kills[kind] > 0) Tasks.Advance(turn, TaskType.KillEnemy, kills[kind], kind);
        Passes.Advance(turn, kills.Sum());
    }

    /// <summary>
    /// Counts a battle that was never ended as lost: the squads are as tired as they last said, and nothing is won. If the game has told
    /// nothing of it, it may never have heard that it began, and the player has his bread back.
    /// </summary>
    public static void Abandon(Turn turn)
    {
        if (turn.player.battle is not { } battle) return;
        turn.player.battle = null;
        foreach (var (hero, strain) in battle.strains) Heroes.Tire(turn, Heroes.Find(turn, hero), strain, isWon: false);
        var isUnheard = battle.lastReport == battle.started;
        GiveBreadBack(turn, battle, isUnheard ? 1 : LandedAfter(turn, battle, battle.lastReport - battle.started));
    }

    static void GiveBreadBack(Turn turn, OpenBattle battle, double landed)
    {
        var bread = landed < leastFight ? 0 : Math.Min(Turn.Setting(Setting.BreadForBattle, 1), battle.breadPaid);
        if (bread == 0) return;
        var given = turn.Give(Thing.Resource(ResourceId.Physical, bread))!;
        turn.costs.Cost.Add(new Cost { Type = given.Type, Id = given.Id, Count = given.TotalCount });
    }

    // Skipping what has been mastered

    public static BattleSkipResponse Skip(Turn turn, BattleSkipRequest request)
    {
        var (_, record) = Islands.Find(turn, request.StoryId);
        var isFree = turn.Has(PrivilegeKind.SkipBattle);
        if (!isFree && turn.player.today.battlesSkipped >= Turn.Setting(Setting.SkippedBattles)) throw new Refusal(Reason.NothingToTake);
        turn.Pay([Prices.OfBattle], Reason.NoBread);
        var reward = WinWithoutFighting(turn, request.StoryId);
        if (!isFree) turn.player.today.battlesSkipped++;

        var raiders = record.kills.Select(static (count, kind) => new Protocol.MonsterInfo { Type = kind, KillCount = count });
        return new BattleSkipResponse
        {
            StoryId = request.StoryId,
            Reward = reward,
            SkipBattleFreeCount = turn.player.today.battlesSkipped,
            HeroRecord =
            {
                new BattleSkipHeroRecord
                {
                    HeroConfigId = turn.player.heroes[0].id,
                    Monster = { raiders.Where(static raider => raider.KillCount > 0) },
                },
            },
        };
    }

    /// <summary>Gives what another victory on an island would bring.</summary>
    public static RewardList WinWithoutFighting(Turn turn, int island)
    {
        var (row, record) = Islands.Find(turn, island);
        if (!record.HasAllStars) throw new Refusal(Reason.TooFewStars);
        Credit(turn, record.kills);
        GiveForgottenSpoils(turn);
        turn.player.spoils = new Spoils { island = island, things = [.. row.NormalReward.SelectMany(turn.Open)] };
        return turn.Describe(turn.player.spoils.things);
    }

    public static BattleAcceptRewardResponse Accept(Turn turn) => new() { Reward = TakeSpoils(turn) };

    /// <summary>
    /// Gives spoils that the player has not taken, so that nothing is lost. The game hears of it when it is told everything anew.
    /// </summary>
    static void GiveForgottenSpoils(Turn turn)
    {
        if (TakeSpoils(turn).Reward.Count > 0) turn.pushes.Add(("push.init", Newcomers.Describe(turn)));
    }

    /// <summary>Gives what the last battle brought, unless that has been done.</summary>
    public static RewardList TakeSpoils(Turn turn, int times = 1)
    {
        if (turn.player.spoils is not { } spoils) return new RewardList();
        turn.player.spoils = null;
        return turn.Give(spoils.things.Select(thing => thing with { count = thing.count * times }));
    }
}
