using Varnhold.Skerrywar;
using Varnhold.Skerrywar.Protocol;

namespace Tests.Game;

public sealed class BattleInstanceTests
{
    [Fact]
    public void A_battle_is_known_by_its_number()
    {
        MonsterInfo swords = new() { Type = 1, Level = 4 }, unheardOf = new() { Type = 9, Level = 2 };
        var battle = new BattleInstanceInfo((1L << 32) + 5, [swords, unheardOf], 60);
        Assert.Equal((4, 2, 60, 5),
            (battle.enemyLevels[VikingType.Sword], battle.enemyLevels[(VikingType)9], battle.moneyRewardMax, battle.GetHashCode()));
        Assert.Equal(battle, new BattleInstanceInfo(battle.instanceId, [], 0));
        Assert.NotEqual(battle, new BattleInstanceInfo(5, [swords], 60));
        Assert.False(default(BattleInstanceInfo).enemyLevels.TryGetValue(VikingType.Sword, out _));
        Assert.Throws<ArgumentException>(() => new BattleInstanceInfo(1, [swords, swords], 0));
    }
}
