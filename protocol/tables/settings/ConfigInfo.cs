namespace Proto;

/// <summary>The rows of <see cref="ConfigInfo"/>. Those with several numbers name them in their order.</summary>
public enum Setting
{
    /// <summary>The oven bakes up to so much bread.</summary>
    MostBread = 1,

    /// <summary>Minutes that the oven takes, and how much bread there is then.</summary>
    Baking = 2,

    /// <summary>As many ribbons bring a hero.</summary>
    RibbonsOfHero = 3,

    /// <summary>Nobody's morale is better.</summary>
    BestMorale = 6,

    /// <summary>Morale that comes back in a minute.</summary>
    MoraleAMinute = 7,

    /// <summary>
    /// Coins that a small, a middle and a large house send in each <see cref="HarvestTime"/>, times <see cref="HarvestParts"/>.
    /// </summary>
    Harvest = 9,

    /// <summary>After so many seconds the villages' barns are full.</summary>
    LongestHarvest = 10,

    /// <summary>Morale that a hero loses with the whole of his squad.</summary>
    LossOfSquad = 12,

    /// <summary>Morale that an attack costs, in ten thousandths: for militia, bows, swords and spears.</summary>
    CostOfAttack = 13,

    /// <summary>Films for a gift beside their own, the gems that it brings, and how many of these gifts there are in a day.</summary>
    FilmsForGems = 14,

    /// <summary>Seconds in which houses send their coins once.</summary>
    HarvestTime = 15,

    /// <summary>Parcels for whoever rates the game, as rows of <see cref="ProduceInfo"/>.</summary>
    ThanksForReview = 16,

    /// <summary>Morale that a hero loses with each of his soldiers.</summary>
    LossOfSoldier = 17,

    /// <summary>The villages' coins are divided by this.</summary>
    HarvestParts = 21,

    /// <summary>Battles that can be skipped in a day.</summary>
    SkippedBattles = 22,

    /// <summary>Seconds after opening a chest in which the next one can be a lucky one.</summary>
    Luck = 23,

    /// <summary>Two numbers that mean nothing, then the gems that a month card brings each day.</summary>
    MonthCard = 24,

    /// <summary>Coins, gems, bread, runes and harvest of a new player.</summary>
    FirstResources = 101,

    /// <summary>The heroes with whom a player begins.</summary>
    FirstHeroes = 102,

    /// <summary>The class in which each hero joins.</summary>
    FirstClasses = 103,

    /// <summary>Bread for a battle, and how much of it comes back after a lost one.</summary>
    BreadForBattle = 104,

    /// <summary>Days of a season, which is as long as its pass holds.</summary>
    Season = 105,

    /// <summary>Morale in a fish soup.</summary>
    FishSoup = 106,

    /// <summary>The level of the skill with which heroes join; 0 if they have to learn it.</summary>
    FirstSkillLevel = 107,

    /// <summary>What each hero carries when he joins, as rows of <see cref="EquipInfo"/>; 0 for nothing.</summary>
    FirstGear = 108,
}

/// <summary>A number, or some, that the whole game goes by.</summary>
public sealed class ConfigInfoItem : TableRow
{
    public List<int> Params = [];
}

public sealed class ConfigInfo : ConfigTable<ConfigInfo, ConfigInfoItem>
{
    /// <summary>The numbers of one setting.</summary>
    public static List<int> Of(Setting setting) => Instance.Find((int)setting)?.Params
        ?? throw new KeyNotFoundException($"{TablesConfig.PathOf(nameof(ConfigInfo))} has no row {(int)setting}, {setting}");
}
