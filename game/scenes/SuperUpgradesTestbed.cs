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

    /// <summary>A voyage with ten heroes, some of them tired or fallen, with some coins and things that nobody has yet.</summary>
    /// <returns>The first of them.</returns>
    public static HeroDefinition Embark()
    {
        const int tired = 3, coins = 30;
        var save = Profile.StartVoyage(CampaignDifficulty.Easy, seed: 1);
        save.isTrial = true;
        foreach (var (i, member) in save.crew.Take(heroes).Index())
        {
            member.recruited = true;
            member.isAlive = i != heroes - 1;
            member.sortiesAllowed = (byte)(i == 1 ? 2 : 1);
            member.sortiesUsed = (byte)(i is > 1 and <= 1 + tired ? 1 : 0);
        }
        save.wallet.Add(coins);
        foreach (var (kind, number) in ((HeroUpgradeTypeEnum, int)[])[(HeroUpgradeTypeEnum.Item, 1), (HeroUpgradeTypeEnum.Item, 4),
            (HeroUpgradeTypeEnum.Item, 7), (HeroUpgradeTypeEnum.Consumable, 1), (HeroUpgradeTypeEnum.Consumable, 2)])
            save.inventory.Add(new(HeroUpgrades.Find(kind, number)!));
        return save.heroes.First(static hero => hero.recruited);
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
