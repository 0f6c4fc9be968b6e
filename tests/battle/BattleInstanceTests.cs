/*
 * Checks what tells battles apart and how raiders grow with the island's number. Equality looks at
 * the instance id alone, not at the levels or the reward.
 */
using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Battle;

public sealed class BattleInstanceTests
{
    [Fact]
    public void A_battle_is_known_by_its_number()
    {
        MonsterInfo swords = new() { Type = 1, Level = 4 }, unheardOf = new() { Type = 9, Level = 2 };
        // The number is 2^32 + 5. The hash is its low half, 5, while the battle with number 5
        // still counts as another.
        var battle = new BattleInstanceInfo((1L << 32) + 5, [swords, unheardOf], 60);
        Assert.Equal((4, 2, 60, 5),
            (battle.enemyLevels[VikingType.Sword], battle.enemyLevels[(VikingType)9], battle.moneyRewardMax, battle.GetHashCode()));
        Assert.Equal(battle, new BattleInstanceInfo(battle.instanceId, [], 0));
        Assert.NotEqual(battle, new BattleInstanceInfo(5, [swords], 60));
        // Even a default battle has levels that can be asked, not null.
        Assert.False(default(BattleInstanceInfo).enemyLevels.TryGetValue(VikingType.Sword, out _));
        Assert.Throws<ArgumentException>(() => new BattleInstanceInfo(1, [swords, swords], 0));
    }

    [Fact]
    public void Raiders_of_later_islands_bear_more_and_strike_harder()
    {
        using var play = Play.OnIsland(9);
        var island = IslandGameplayManager.Instance.currentIsland.Target!;
        var template = Raiders.Recruit();
        var raider = Squads.Raiders().CreateSquad(island.navSpotter.spots[0].navPos, island.enemyFaction)
            .CreateAgent(template, island.navSpotter.spots[0].navPos);
        raider.SpawnAgent();
        // On island 9 that is 9 percent more health, full from the start, and 5.4 percent more
        // harm.
        Assert.Equal(template.maxHealth * 1.09f, raider.maxHealth, 1e-4f);
        Assert.Equal((raider.maxHealth, 1.054f), (raider.health, raider.damageMultiplier));
    }
}
