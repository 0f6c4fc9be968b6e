namespace Varnhold.Skerrywar.Server;

/// <summary>What a player begins with, and all that the game is told at each start.</summary>
static class Newcomers
{
    /// <summary>The gift of the first letter, a key to the silver chest. It shows what letters are for.</summary>
    static readonly Thing welcomeGift = new(ERewardType.ItemType, 3, 1);

    public static void Equip(Turn turn)
    {
        var player = turn.player;
        player.name = "Captain " + player.uid;
        player.nextBread = turn.now + Turn.Setting(Setting.Baking) * 60_000L;
        player.villages = new Villages { lastCollected = turn.now, countedUntil = turn.now };
        for (var resource = 1; resource < player.resources.Length; resource++)
        {
            player.resources[resource] = Turn.Setting(Setting.FirstResources, resource - 1);
            turn.Note(ERewardType.ResourceType, resource, player.resources[resource]);
        }
        foreach (var hero in ConfigInfo.Of(Setting.FirstHeroes)) Heroes.Join(turn, hero);
        Islands.OpenWays(player);    // the first tasks depend on where he can sail
        Days.Begin(turn);
        Mail.Send(turn, "welcome", [welcomeGift]);
    }

    public static Init Describe(Turn turn)
    {
        var player = turn.player;
        Oven.Bake(turn);
        Islands.OpenWays(player);
        return new Init
        {
            Uid = player.uid,
            Aid = player.aid,
            PlayerName = player.name,
            ServerTime = turn.now,
            CurChapterId = player.chapter,
            NextRefreshTime = player.nextBread,
            BuyStrengthCount = player.today.breadBought,
            IsGetEvaluateReward = player.hasRated,
            AdvertInfo = Films.ToMessage(player),
            BattleTokenInfo = Passes.ToMessage(player),
            Resources =
            {
                player.resources.Select(static (count, id) => new Resource { ConfigId = id, Count = count }).Skip(1),
                StrongerBlows(player),
            },
            Item = { player.items.Select(static item => item.ToMessage()) },
            Hero = { player.heroes.Select(hero => Heroes.ToMessage(turn, hero)) },
            StoryInfo = { player.islands.Select(static island => island.Value.ToMessage(island.Key)) },
            RechargeInfo = { Purchases.All(player) },
            KillRecord = { player.heroes.Select(KillsOf) },
        };
    }

    /// <summary>What a film has added to the blows of the next battle. Nothing, if none was seen since the last one.</summary>
    static Resource[] StrongerBlows(Player player) =>
        player.attackBonus == 0 ? [] : [new() { ConfigId = (int)ResourceId.AdAttack, Count = player.attackBonus }];

    static HeroKillMonsterRecord KillsOf(OwnedHero hero)
    {
        var kills = hero.kills.Select(static (count, kind) => new HeroKillMonsterInfo { EnemyId = kind, Count = count });
        return new HeroKillMonsterRecord { HeroUuid = hero.uuid, HeroKillMonsterInfo = { kills.Where(static kill => kill.Count > 0) } };
    }
}
