using Varnhold.Skerrywar.Protocol;

namespace Tests.Server;

/// <summary>Battles as the game reports them.</summary>
static class Battle
{
    public static BattleStartRequest Start(Init player, int island = 1) =>
        new() { StoryId = island, HeroUuid = { player.Hero.Take(4).Select(static hero => hero.Uuid) } };

    /// <summary>Nobody and nothing was lost. The first hero has driven off all raiders.</summary>
    public static BattleEndRequest Won(BattleStartResponse start, int coins, int kills, int island = 1)
    {
        var end = new BattleEndRequest
        {
            StoryId = island,
            InstanceId = start.InstanceId,
            IsWin = true,
            MoneyReward = coins,
            House = { new House { Type = 1, RemainCount = 3 } },
            Hero = { start.Hero.Select(static hero => new BattleUpdate { HeroUuid = hero.HeroUuid, Survive = true }) },
        };
        end.Hero[0].Monster.Add(new MonsterInfo { Type = 1, Level = 1, KillCount = kills });
        return end;
    }
}
