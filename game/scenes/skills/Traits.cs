using Proto;
using Varnhold.Skerrywar.Protocol;

namespace Varnhold.Skerrywar;

/// <summary>
/// The traits that make each hero a person of his own, and some of the gear that heroes carry, by their numbers in the tables.
/// </summary>
static class Traits
{
    /// <summary>How a giant strikes, for each level of his squad.</summary>
    static readonly AttackSettings[] giantBlows =
        [.. Enumerable.Range(0, 10).Select(static level => new AttackSettings(0.8f + 0.08f * level, 3.5f, 0, 1.6f))];

    public static HeroUpgradeDefinition Of(int number) => number switch
    {
        1 => new HeroTraitMoveEvade { evadeRate = 0.2f },
        2 => new HeroTraitMoveAddDamage { maxDamageAdd = 0.25f, damageAddSpeed = 0.1f },
        3 => new HeroTraitSturdy(),
        4 => new HeroTraitNoFlee(),
        5 => new HeroTraitReplenish { replenishTimeMultiplier = 0.7f },
        6 => new HeroTraitAfterReplenish { upgradeTime = 20, maxHealthMultiply = 1.25f, attackMultiply = 1.25f },
        7 => new HeroTraitKillSummon { summonNeedKill = 7, summonNum = 1 },
        8 => new HeroTraitAttackStun { extraStunTime = 0.25f, damageMultiply = 1.5f },
        9 => new HeroTraitAbilityDamageAdd { addDamage = 0.2f, cdReduce = 0.5f },
        10 => new HeroTraitGiant
        {
            unstunWhenNotAlone = true, attackLevels = giantBlows,
            maleVoice = Assets.Find<HeroVoice>("Voice 4"), femaleVoice = Assets.Find<HeroVoice>("Voice 3"),    // the deepest voices
        },
        11 => new HeroTraitStatsModifier { speedModifier = 1.15f, evadeRate = 0.1f },
        HarbingerData.thickArmour => new HeroTraitStatsModifier
        {
            Name = "ExtraArmor",    // by that name figures know it
            armorMultiplier = 1.25f, extraShootableArmor = 0.25f, extraMeeleArmor = 0.1f,    // mail stops arrows better than blades
        },
        13 => new HeroTraitStatsModifier
        {
            job = HeroClass.ARCHERY,
            archerySettingsMultiplier = new(new(1.3f, 1, 1, 1), cooldown: 0.85f, spread: 0.8f, holdTime: 1),
        },
        14 => new HeroTraitStatsModifier { job = HeroClass.PIKEMEN, spearAttackMultiplier = new(1.3f, 1.2f, 1, 1) },
        15 => new HeroTraitStatsModifier { swordsmanAttackMultiplier = new(1.3f, 1.2f, 1, 1), returnRate = 0.1f },
        16 => new HeroTraitExtraUnit { addUnitCount = 2 },
        17 => new HeroTraitAbilityModifier { extraCharges = 1, cooldownMultiplier = 0.85f },
        Prices.handy => new HeroTraitCheaperUpgrades { affectsType = HeroUpgradeTypeEnum.Item, discount = Prices.handyDiscount },
        _ => new(),
    };

    /// <summary>Gear that works by itself. Other gear comes with an ability: see <see cref="Abilities"/>.</summary>
    public static HeroUpgradeDefinition Gear(int number) => number switch
    {
        5 => new SquadSizeUpgrade(),
        8 => new HeroTraitAbilityCoolDown { cooldownMultiplier = 0.85f, abilityFrom = [AbilitySource.SKILL, AbilitySource.ITEM] },
        _ => new(),
    };
}
