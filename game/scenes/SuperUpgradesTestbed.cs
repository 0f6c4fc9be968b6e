using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>Ten heroes at all stages and a full purse, for who works on the screens about them. The server knows nothing of it.</summary>
static class SuperUpgradesTestbed
{
    const int heroes = 10, firstUuid = 9000;

    public static void Fill(PlayerData player)
    {
        player.UpdateHarbingers(Enumerable.Range(1, heroes).
            Select(id => Invent(id, player.FindHarbingerByConfigId(id)?.Uuid ?? firstUuid + id)));
        (PlayerChangeKind, int)[] purse =
            [(PlayerChangeKind.Gold, 1240), (PlayerChangeKind.Diamond, 86), (PlayerChangeKind.DivineEssence, 30)];
        foreach (var (currency, count) in purse) player.SetAttribute(currency, count);
        (int id, int count)[] things = [(4, 1), (5, 3), (101, 1), (401, 1), (801, 1)];
        player.UpdateItems(things.Select(one => new Item
        {
            Uuid = player.GetItemsSorted().Find(item => item.Id == one.id)?.Uuid ?? firstUuid + one.id,
            ConfigId = one.id, Count = one.count,
        }));
    }

    static Hero Invent(int id, long uuid)
    {
        var chance = new Random(id);
        var (job, level) = (id == 4 ? 1 : chance.Next(2, 5), chance.Next(1, 8));
        return new()
        {
            Uuid = uuid, ConfigId = id, StageType = job, StageLevel = level, HpLevel = chance.Next(1, 9), AttackLevel = chance.Next(1, 9),
            Morale = chance.Next(5, 100),
            Skill = job == (int)HeroClass.MILITIA || id % 3 == 0 ? null : new() { ConfigId = job, Level = chance.Next(1, 3) },
            Equip = id % 4 == 0 ? null : new() { ConfigId = id % 8 + 1, Level = chance.Next(1, 4) },
        };
    }
}
