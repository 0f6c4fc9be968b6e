using Proto;

namespace Varnhold.Skerrywar.Protocol;

/// <summary>What things cost. The server takes it, and the game shows it beforehand. Null is the price of what can't be had.</summary>
public static class Prices
{
    /// <summary>The level after this one, of a hero's hit points or of his attack.</summary>
    public static Thing[]? OfAttribute(int hero, int level) =>
        level < AttributeLevelInfo.Instance.Count && AttributeLevelInfo.Instance.Find(level) is { } row
            ? [Thing.Read(row.Cost), Ribbons(hero, row.CostFrag)] : null;

    /// <summary>A militiaman's first class.</summary>
    public static Thing[]? OfClass(int hero, HeroClass job) =>
        job != HeroClass.MILITIA && ClassJobInfo.Instance.Find((int)job) is { } row
            ? [.. Thing.ReadAll(row.CostRes), Ribbons(hero, row.CostChip)] : null;

    /// <summary>The level after this one in a class.</summary>
    public static Thing[]? OfClassLevel(int hero, HeroClass job, int level) =>
        job != HeroClass.MILITIA && ClassRow(job, level) is { } row && ClassRow(job, level + 1) is not null
            ? [.. Thing.ReadAll(row.CostRes), Ribbons(hero, row.CostFrag)] : null;

    static ClassLevelInfoItem? ClassRow(HeroClass job, int level) =>
        ClassLevelInfo.Instance._table.Find(row => row.Class == (int)job && row.Level == level);

    /// <summary>The level after this one of a skill; level 0 is a skill that the hero has yet to learn.</summary>
    public static Thing[]? OfSkill(int skill, int level) =>
        Conditions.SkillRow(skill, level + 1) is { } row ? [.. Thing.ReadAll(row.Cost)] : null;

    /// <summary>The trait of heroes who better their gear for less, and the share that they save.</summary>
    public const int handy = 18;

    public const float handyDiscount = 0.25f;

    /// <summary>The level after this one of a piece of gear.</summary>
    /// <param name="isHandy">Whether it is carried by somebody who is <see cref="handy"/>.</param>
    public static Thing[]? OfGear(int gear, int level, bool isHandy = false)
    {
        if (EquipLevelInfo.Instance.Find(gear * 100 + level + 1) is null || EquipLevelInfo.Instance.Find(gear * 100 + level) is not { } row)
            return null;
        var price = Thing.Read(row.UpgradeCost);
        return [isHandy ? price with { count = (long)MathF.Ceiling((1 - handyDiscount) * price.count) } : price];
    }

    /// <summary>The ribbons with which a hero is called.</summary>
    public static Thing OfHero(int hero) => Ribbons(hero, ConfigInfo.Of(Setting.RibbonsOfHero)[0]);

    static Thing Ribbons(int hero, int count) => Thing.Item(HeroInfo.Instance.Find(hero)!.ChipId, count);

    /// <summary>What a month card brings each day.</summary>
    public static int GemsOfMonthCard => ConfigInfo.Of(Setting.MonthCard)[2];

    /// <summary>The bread that a battle takes.</summary>
    public static Thing OfBattle => Thing.Resource(ResourceId.Physical, ConfigInfo.Of(Setting.BreadForBattle)[0]);

    /// <summary>The bread that can be bought next, and its price in gems.</summary>
    /// <param name="bought">How often the player has bought some today.</param>
    public static (Thing bread, Thing price)? OfBread(int bought) =>
        BuyCountPriceInfo.Instance._table.Find(row => row.type == 1 && row.price[0] <= bought + 1 && bought + 1 <= row.price[1]) is { } row
            ? (Thing.Resource(ResourceId.Physical, row.rewards[0]), Thing.Resource(ResourceId.Diamond, row.price[2])) : null;

    /// <summary>The key to one of the market's chests.</summary>
    public static Thing KeyTo(int chest) => Thing.Read(TreasureBoxInfo.Instance.Find(chest)!.TokenCost);

    /// <summary>A chest that is opened with gems.</summary>
    /// <param name="time">1 for the first one in a row.</param>
    public static Thing OfChest(int chest, int time)
    {
        var rows = TreasureBoxCostInfo.Instance._table.FindAll(row => row.BoxId == chest);
        return Thing.Read((rows.Find(row => row.TimesRange[0] <= time && time <= row.TimesRange[1]) ?? rows[^1]).CostResource);
    }
}
